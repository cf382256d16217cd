#pragma once
#include <vector>

#include "platform/data/database.h"
#include "platform/print/document.h"
#include "platform/print/lettering.h"

// A banded report: a table of bands and boxes, filled with the rows of a table.
//
//   ReportLayout layout{
//       .pageHeader = {582, {banded::shape({0, 0, 8508, 564}, Qt::black),
//                            banded::label({0, 0, 1136, 567}, "Code", {.colour = Qt::white})}},
//       .detail = {306, {banded::field({0, 0, 1136, 276}, "code").growing(), banded::line(0, 283, 8504)}},
//       .pageFooter = {564, {banded::label({7512, 283, 996, 276}, "%p -- %P")}},
//   };
//   savePdf(makeReport(layout, db, "articles"), path);

struct ReportBox {
    enum Kind { Label, Field, Sum, Count, Line, Shape };

    Kind kind;
    QRect place;   // in its band, from the left margin
    QString text;  // of a label; of a field or sum the name of its column
    TextStyle style;
    QColor background;  // invalid: none
    bool grows = false;
    bool dotted = false;

    // Takes more lines, and makes its band higher, where another box would draw its text smaller. Not in the
    // page's header and footer.
    ReportBox growing() const;
    ReportBox on(QColor colour) const;  // with this background
};

namespace banded {
// In the page's header and footer "%p" is the page, "%P" the number of pages and "%d" the date.
ReportBox label(QRect place, const QString& text, const TextStyle& style = {});
// In a group's header and footer: of the group's first row.
ReportBox field(QRect place, const QString& column, const TextStyle& style = {});
// Of the group in its header and footer, elsewhere of all rows. Sums are rounded to three decimals.
ReportBox sum(QRect place, const QString& column, const TextStyle& style = {});
ReportBox count(QRect place, const TextStyle& style = {});
ReportBox line(int left, int top, int width, QColor colour = Qt::black, bool dotted = false);
ReportBox shape(QRect place, QColor colour);  // lies behind all other boxes
}  // namespace banded

struct ReportBand {
    int height = 0;
    std::vector<ReportBox> boxes;
};

struct ReportLayout {
    QString title;  // of the print job and the files; what the paper shows is a label
    int margin = 1440;
    // The rows with one value in this column are a group: numbers and dates ascending, texts as they first
    // appear. Empty: no groups.
    QString groupBy;
    ReportBand reportHeader, pageHeader, groupHeader, detail, groupFooter, reportFooter, pageFooter;
};

// The rows come in their order of entry. All are read once, for pages and sums, while events are let in;
// after that only those of the page that is painted, so the table must stay as it is. Throws when a box names
// no column of it.
PrintDocument makeReport(ReportLayout layout, const Database& database, const QString& table);

// A value as a field shows it: numbers and dates in the regional form, a time alone as hh:mm:ss, null as
// nothing.
QString shownValue(const Value& value);
