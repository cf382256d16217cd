/*
 * Turns column names and relative widths into a report layout for tests. The names also bind the
 * fields, so the table printed with it needs columns of those names. One loop fills the detail
 * band and the heading band together, which keeps fields under their headings; a grouped layout
 * then goes on to get its footers.
 */
#pragma once
#include "platform/print/report.h"

// A listing as a shop has them: a title, black headings, centred fields. With `groupBy` the headings stand
// over each group, and the last column is summed under it and at the end.
inline ReportLayout listing(const QList<std::pair<QString, int>>& columns, const QString& groupBy = {}) {
    using namespace banded;
    const QColor grey(224, 224, 224);
    const TextStyle centred{.align = Qt::AlignHCenter}, total{{.size = 12, .bold = true}, Qt::AlignCenter};
    const TextStyle heading{.align = Qt::AlignCenter, .colour = Qt::white};
    ReportLayout layout{
        .title = "Sales <2023>",
        .groupBy = groupBy,
        .reportHeader = {1434,
                         {label({0, 0, 4110, 1134}, "100%pan & Co\r\nMain Street", {{.size = 13.5}}),
                          label({4252, 0, 4260, 1134}, "Sales", {{.size = 13.5}, Qt::AlignRight}),
                          shape({0, 1134, 8504, 283}, grey)}},
        .detail = {306, {line(0, 283, 8504, Qt::lightGray)}},
        .pageFooter = {564,
                       {line(0, 0, 8504), label({0, 283, 3543, 276}, "%d"),
                        label({7512, 283, 996, 276}, "%p -- %P", {.align = Qt::AlignRight})}},
    };
    const bool grouped = !groupBy.isEmpty();
    // A group header needs 567 above the black bar for the line with the counter, so it is 1149
    // high instead of 582.
    const int top = grouped ? 567 : 0;
    ReportBand& headings = grouped ? layout.groupHeader : layout.pageHeader;
    headings = {top + 582, {shape({0, top, 8508, 564}, Qt::black)}};
    // Starts with no width, so the first column begins at 0 and the next where the one before
    // ends. Widths 14, 34 and 12 begin at 0, 1988 and 6816 and end at 8520, about the 8504 of the
    // lines.
    QRect last(0, 0, 0, 564);
    for (const auto& [name, units] : columns) {
        last = {last.left() + last.width(), 0, units * 142, 564};
        headings.boxes.push_back(label(last.translated(0, top), name.toUpper(), heading));
        layout.detail.boxes.push_back(field({last.left(), 0, last.width(), 276}, name, centred).growing());
    }
    if (!grouped) return layout;
    const TextStyle bold{{.size = 10.5, .bold = true}};
    headings.boxes.push_back(label({0, 0, 2268, 283}, "Counter", bold));
    headings.boxes.push_back(field({2268, 0, 1701, 283}, groupBy, bold));
    const QString summed = columns.last().first;
    // Ends 100 before the summed column: with that column at 6816, the caption runs from 4448 to
    // 6716.
    const QRect caption(last.left() - 2368, 0, 2268, 564);
    const TextStyle before{total.font, Qt::AlignRight | Qt::AlignVCenter};
    layout.groupFooter = {876,
                          {line(0, 0, 8504, Qt::gray, true), count({0, 0, 564, 564}, total),
                           label(caption, "Subtotal", before), sum(last, summed, total)}};
    layout.reportFooter = {
        738, {shape({0, 0, 8504, 564}, grey), label(caption, "Total", before), sum(last, summed, total)}};
    return layout;
}
