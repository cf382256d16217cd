/*
 * Lays out the whole report in the constructor and afterwards tells what each box says. gather()
 * reads all rows first, and each detail band is measured while its row is in memory. Then the
 * bands are placed from top to bottom: measured() finds a band's growth, place() starts a new page
 * where needed, and put() records the band and moves `next` below it. content() serves both the
 * measuring and the later output.
 */
#include "platform/print/reportpages.h"

#include "platform/text/regional.h"

ReportPages::ReportPages(ReportLayout given, const Database& database, const QString& table)
    : layout(std::move(given)), rows(layout, database, table), today(regional().date(QDate::currentDate())) {
    std::vector<int> growths;
    // Rows arrive as 0, 1, 2 and so on, so the position in `growths` is the row's number. The
    // groups below may take the rows in another order.
    rows.gather([&](int row) { growths.push_back(measured(layout.detail, ReportRows::none, row).growth); });

    pages.emplace_back();
    next = layout.margin;
    put(measured(layout.reportHeader));
    put({&layout.pageHeader});

    const bool grouped = !layout.groupBy.isEmpty();
    // The column headings stand there.
    if (grouped && rows.groups().empty()) place({measured(layout.groupHeader)});
    for (int group = 0; group < int(rows.groups().size()); ++group) {
        const std::vector<int>& members = rows.groups()[size_t(group)].rows;
        for (const int row : members) {
            const PlacedBand detail{.band = &layout.detail, .row = row, .growth = growths[size_t(row)]};
            if (grouped && row == members.front()) {
                // The group's header and its first row are placed together, so that a header can't
                // be left alone at the foot of a page.
                place({measured(layout.groupHeader, group, row), detail});
            } else {
                place({detail});
            }
        }
        if (grouped) place({measured(layout.groupFooter, group, members.front())});
    }
    place({measured(layout.reportFooter)});
    endPage();
}

PlacedBand ReportPages::measured(const ReportBand& band, int group, int row) {
    PlacedBand placed{&band, group, row};
    for (const ReportBox& box : band.boxes) {
        if (!box.grows) continue;
        if (box.kind == ReportBox::Field) {
            // Most values of a long report: they stay on one line, so they needn't be written out.
            const Value value = rows.value(row, box.text);
            if (!value.isText() || isMoment(value)) continue;
        }
        const auto [text, style] = content(box, placed, 0);
        // The box that lacks most decides: a text 800 high in a box of 276 asks for 524 more, and
        // a box where the text fits asks for nothing.
        placed.growth =
            std::max(placed.growth, textHeight(text, style, box.place.width()) - box.place.height());
    }
    // No band is split between pages: an endless text is drawn smaller instead.
    placed.growth = std::min(placed.growth, (bottom() - layout.margin) / 3);
    return placed;
}

// Keeps the given bands on one page. Bands without any boxes never cause a new page, since it
// would show nothing of them; they only take up their height.
void ReportPages::place(std::initializer_list<PlacedBand> together) {
    int height = 0;
    bool shows = false;
    for (const PlacedBand& placed : together) {
        height += placed.height();
        shows = shows || !placed.band->boxes.empty();
    }
    if (shows && next + height > bottom()) {
        endPage();
        pages.emplace_back();
        next = layout.margin;
        put({&layout.pageHeader});
    }
    for (const PlacedBand& placed : together) put(placed);
}

void ReportPages::put(PlacedBand placed) {
    placed.top = next;
    next += placed.height();
    pages.back().push_back(placed);
}

void ReportPages::endPage() {
    // The footer stands at the same height on every page, however full it is. Whoever goes on
    // after this must set `next` back to the margin.
    next = bottom();
    put({&layout.pageFooter});
}

// The number of pages is final only after the constructor, so the page's header and footer are put
// there without being measured. The style is a copy; changing it here leaves the layout as it is.
ReportPages::Content ReportPages::content(const ReportBox& box, const PlacedBand& placed, int page) {
    Content content{box.text, box.style};
    if (box.kind == ReportBox::Label) {
        // Only there: a title or a company's name may hold a "%" of its own.
        if (placed.band == &layout.pageHeader || placed.band == &layout.pageFooter)
            content.text.replace("%p", QString::number(page + 1))
                .replace("%P", QString::number(count()))
                .replace("%d", today);
        return content;
    }
    const Value value = box.kind == ReportBox::Field ? rows.value(placed.row, box.text)
                        : box.kind == ReportBox::Sum ? Value(rows.sum(placed.group, box.text))
                                                     : Value(rows.count(placed.group));
    content.text = shownValue(value);
    // measured() counts on this when it skips the numbers and moments of growing fields.
    if (value.isNumber() || isMoment(value)) content.style.oneLine = true;
    return content;
}
