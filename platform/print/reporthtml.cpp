/*
 * Writes the report as a single HTML table, row after row through the given function. Table is
 * built first, from the layout alone: it turns each band into rows of ready cell tags and collects
 * their styles, which must stand in the head before any row. writeReportHtml() then walks through
 * the pages, looks up the rows of each placed band and fills the cells with what content() says.
 * The lookup goes by the band's address, so Table and the pages must refer to the same layout
 * object.
 */
#include "platform/print/reporthtml.h"

#include <map>

#include "platform/text/numbers.h"

namespace {

struct Cell {
    const ReportBox* box;  // none: a gap
    QString tag;
};
using Row = std::vector<Cell>;
using Boxes = std::vector<const ReportBox*>;

bool showsText(const ReportBox& box) { return box.kind != ReportBox::Line && box.kind != ReportBox::Shape; }

// The boxes of a band that stand side by side, from the top and from the left.
std::vector<Boxes> boxRows(const ReportBand& band, bool ofPage) {
    // In the page's header and footer a box with "%p" or "%P" is left out, as page numbers mean
    // nothing without pages. One with "%d" stays.
    Boxes boxes;
    for (const ReportBox& box : band.boxes)
        if (showsText(box) && !(ofPage && box.text.contains(u"%p", Qt::CaseInsensitive)))
            boxes.push_back(&box);
    std::ranges::stable_sort(boxes, {}, [](const ReportBox* box) { return box->place.top(); });
    std::vector<Boxes> rows;
    for (const ReportBox* box : boxes) {
        // A new row begins when a box starts below the middle of the row's first box. After a
        // first box with top 0 and height 276 the middle is 137, so a box with top 100 joins it
        // and one with top 283 starts the next row. This needs the boxes sorted by their tops.
        if (rows.empty() || box->place.top() > rows.back().front()->place.center().y()) rows.emplace_back();
        rows.back().push_back(box);
    }
    for (Boxes& row : rows)
        std::ranges::stable_sort(row, {}, [](const ReportBox* box) { return box->place.left(); });
    return rows;
}

// Gives the first shape that covers the middle of the box, or an invalid colour, which means no
// background.
QColor shapeBehind(const ReportBand& band, const ReportBox& box) {
    for (const ReportBox& shape : band.boxes)
        if (shape.kind == ReportBox::Shape && shape.place.contains(box.place.center()))
            return shape.background;
    return {};
}

// The text is also what Table compares to find equal styles, so it must depend on nothing but the
// style.
QString css(const TextStyle& style) {
    constexpr double onScreen = 1.25;  // the paper's small print is hard to read there
    QString text = u"font-size:%1pt;color:%2;text-align:%3"_qs.arg(plainNumber(style.font.size * onScreen),
                                                                   style.colour.name(),
                                                                   style.align & Qt::AlignHCenter ? "center"
                                                                   : style.align & Qt::AlignRight ? "right"
                                                                                                  : "left");
    if (style.font.face == Typeface::CourierNew) text += ";font-family:'Courier New',monospace";
    if (style.font.bold) text += ";font-weight:bold";
    if (style.font.italic) text += ";font-style:italic";
    if (style.font.underline) text += ";text-decoration:underline";
    return text;
}

// The cells of every band, worked out once, and the styles that they name.
class Table {
  public:
    explicit Table(const ReportLayout& layout) {
        for (const ReportBox& box : layout.detail.boxes)
            if (showsText(box)) lefts.push_back(box.place.left());
        // columnAt() searches this list by halves, so it must be complete and sorted before the
        // first call of cells().
        std::ranges::sort(lefts);
        for (const ReportBand* band :
             {&layout.reportHeader, &layout.pageHeader, &layout.groupHeader, &layout.detail,
              &layout.groupFooter, &layout.reportFooter, &layout.pageFooter})
            for (const Boxes& boxes :
                 boxRows(*band, band == &layout.pageHeader || band == &layout.pageFooter))
                rows[band].push_back(cells(*band, boxes));
    }

    std::map<const ReportBand*, std::vector<Row>> rows;
    QStringList styles;

  private:
    // The column is the last one that starts at or before x. With lefts 0, 1136 and 3000, x = 1135
    // gives 0 and x = 1136 gives 1; what lies left of the first column counts as column 0.
    int columnAt(int x) const {
        return std::max(0, int(std::ranges::upper_bound(lefts, x) - lefts.begin()) - 1);
    }

    // Fills a row from left to right; `column` is the first column not yet covered. The shape
    // behind the first box colours the whole row, gaps too, except where a box has its own
    // background. Lines get no cell: one anywhere in the band gives all its cells a top border.
    Row cells(const ReportBand& band, const Boxes& boxes) {
        const QColor behind = shapeBehind(band, *boxes.front());
        const bool ruled = std::ranges::count(band.boxes, ReportBox::Line, &ReportBox::kind) > 0;
        Row row;
        int column = 0;
        const auto add = [&](const ReportBox* box, int end) {
            const QColor background = box && box->background.isValid() ? box->background : behind;
            QString style = css(box ? box->style : TextStyle());
            if (background.isValid()) style += ";background:" + background.name();
            if (ruled) style += ";border-top:1px solid silver";
            // The class number is the position in this list, so styles may only be appended, never
            // sorted or removed.
            if (!styles.contains(style)) styles.append(style);
            const QString span = end - column > 1 ? u" colspan=\"%1\""_qs.arg(end - column) : QString();
            row.push_back({box, u"<td class=\"s%1\"%2>"_qs.arg(styles.indexOf(style)).arg(span)});
            column = end;
        };
        for (size_t i = 0; i < boxes.size(); ++i) {
            const int first = columnAt(boxes[i]->place.left());
            if (first > column) add(nullptr, first);
            // A box reaches to the column under its right edge, but not into the next box. With
            // lefts 0, 1136 and 3000, a box from 1136 to 4135 would end before column 3; if the
            // next one starts at 3000 it ends before column 2. It still gets at least one column,
            // so that overlapping boxes don't vanish.
            int end = columnAt(boxes[i]->place.right()) + 1;
            if (i + 1 < boxes.size()) end = std::min(end, columnAt(boxes[i + 1]->place.left()));
            add(boxes[i], std::max(end, column + 1));
        }
        // Fills up the row, so that background and border reach the table's right edge.
        if (column < int(lefts.size())) add(nullptr, int(lefts.size()));
        return row;
    }

    std::vector<int> lefts;
};

// Escaping comes first, or the line breaks put in here would be escaped too.
QString escaped(const QString& text) { return text.toHtmlEscaped().remove(u'\r').replace(u'\n', "<br>"); }

}  // namespace

void writeReportHtml(ReportPages& pages, const PrintDocument::Write& write) {
    const ReportLayout& layout = pages.layout;
    Table table(layout);
    write(
        "<!DOCTYPE html>\n<html>\n<head>\n<meta charset=\"utf-8\">\n<title>" + layout.title.toHtmlEscaped() +
        "</title>\n<style>\ntable{border-collapse:collapse;font-family:Arial,'Liberation Sans',sans-serif}\n"
        "td{padding:4px 10px;vertical-align:top}\n");
    for (qsizetype i = 0; i < table.styles.size(); ++i) write(u".s%1{%2}\n"_qs.arg(i).arg(table.styles[i]));
    write("</style>\n</head>\n<body>\n<table>\n");
    for (int page = 0; page < pages.count(); ++page)
        for (const PlacedBand& placed : pages.bandsOf(page)) {
            // The column headings are wanted once at the top and the page's footer once at the
            // end, so they are taken from the first and the last page only.
            if (placed.band == &layout.pageHeader && page > 0) continue;
            if (placed.band == &layout.pageFooter && page + 1 < pages.count()) continue;
            for (const Row& row : table.rows[placed.band]) {
                QString line = "<tr>";
                for (const auto& [box, tag] : row)
                    line +=
                        tag + (box ? escaped(pages.content(*box, placed, page).text) : QString()) + u"</td>";
                write(line + u"</tr>\n");
            }
        }
    write("</table>\n</body>\n</html>\n");
}
