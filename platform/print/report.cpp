/*
 * Builds the boxes of a banded report and turns a layout into a document that can be painted page
 * by page or written as HTML. makeReport() has the report broken into pages at once; the two
 * functions that it hands out share that one ReportPages and ask it for texts later. Painting goes
 * band by band: grownPlace() fits a box to the band's growth, the margin and the band's top shift
 * it onto the paper, and content() supplies its text.
 */
#include "platform/print/report.h"

#include <QPainter>

#include "platform/print/reporthtml.h"
#include "platform/print/reportpages.h"

ReportBox ReportBox::growing() const {
    ReportBox box = *this;
    box.grows = true;
    return box;
}

ReportBox ReportBox::on(QColor colour) const {
    ReportBox box = *this;
    box.background = colour;
    return box;
}

namespace banded {

ReportBox label(QRect place, const QString& text, const TextStyle& style) {
    return {ReportBox::Label, place, text, style};
}

ReportBox field(QRect place, const QString& column, const TextStyle& style) {
    return {ReportBox::Field, place, column, style};
}

ReportBox sum(QRect place, const QString& column, const TextStyle& style) {
    return {ReportBox::Sum, place, column, style};
}

ReportBox count(QRect place, const TextStyle& style) { return {ReportBox::Count, place, {}, style}; }

ReportBox line(int left, int top, int width, QColor colour, bool dotted) {
    return {.kind = ReportBox::Line,
            .place = {left, top, width, 0},
            .style = {.colour = colour},
            .dotted = dotted};
}

// The colour goes into the background, not the style, because paintBand() fills backgrounds and
// draws nothing else for a shape.
ReportBox shape(QRect place, QColor colour) { return ReportBox{ReportBox::Shape, place}.on(colour); }

}  // namespace banded

namespace {

// In a band that has grown, what stands beside the growing boxes grows with them and what is below moves.
QRect grownPlace(const ReportBox& box, const PlacedBand& placed) {
    // The seam is the middle of the first growing box. If that box has top 0 and height 276, the
    // seam is 137: a box with top 283 moves down by the growth, one from 0 to 275 is stretched,
    // and one that ends at 137 or above stays.
    const auto& boxes = placed.band->boxes;
    const auto growing = std::ranges::find_if(boxes, &ReportBox::grows);
    if (growing == boxes.end()) return box.place;
    const int seam = growing->place.center().y();
    if (box.place.top() > seam) return box.place.translated(0, placed.growth);
    return box.place.bottom() > seam ? box.place.adjusted(0, 0, 0, placed.growth) : box.place;
}

void paintBand(QPainter& painter, ReportPages& pages, const PlacedBand& placed, int page) {
    const auto placeOf = [&](const ReportBox& box) {
        return grownPlace(box, placed).translated(pages.layout.margin, placed.top);
    };
    // Shapes are filled in the first pass and other backgrounds in the second, so the order of the
    // boxes in the band can't put a shape on top.
    for (const bool shapes : {true, false})
        for (const ReportBox& box : placed.band->boxes)
            if (box.background.isValid() && (box.kind == ReportBox::Shape) == shapes)
                painter.fillRect(placeOf(box), box.background);
    for (const ReportBox& box : placed.band->boxes) {
        const QRect place = placeOf(box);
        if (box.kind == ReportBox::Line) {
            painter.setPen(QPen(box.style.colour, 12, box.dotted ? Qt::DotLine : Qt::SolidLine, Qt::FlatCap));
            painter.drawLine(place.topLeft(), place.topRight());
        } else if (box.kind != ReportBox::Shape) {
            const auto [text, style] = pages.content(box, placed, page);
            paintText(painter, place, text, style);
        }
    }
}

}  // namespace

PrintDocument makeReport(ReportLayout layout, const Database& database, const QString& table) {
    // Shared, because both functions below need it and ReportPages can't be copied. The layout has
    // been moved into it, so the title is read from there.
    const auto pages = std::make_shared<ReportPages>(std::move(layout), database, table);
    return {pages->layout.title, pages->count(),
            [pages](QPainter& painter, int page) {
                for (const PlacedBand& placed : pages->bandsOf(page))
                    paintBand(painter, *pages, placed, page);
            },
            [pages](const PrintDocument::Write& write) { writeReportHtml(*pages, write); }};
}
