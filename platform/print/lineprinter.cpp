#include "platform/print/lineprinter.h"

#include <QPainter>
#include <utility>

#include "platform/print/output.h"

LinePrinter::LinePrinter(PrinterChoice printer, QString title)
    : printer(std::move(printer)), title(std::move(title)) {}

void LinePrinter::line(const QString& text) {
    const int height = lineHeight(font);
    if (height > roomLeft) {
        pages.emplace_back();
        roomLeft = paperSize.height() - 2 * paperMargin;
    }
    QString flat = text;
    flat.remove(u'\r').replace(u'\n', u' ').replace(u'\t', u' ');
    pages.back().push_back({flat, font, paperSize.height() - paperMargin - roomLeft});
    roomLeft -= height;
}

void LinePrinter::newPage() { roomLeft = 0; }

int LinePrinter::linesLeft() const { return roomLeft / lineHeight(font); }

int LinePrinter::page() const { return int(pages.size()) + (linesLeft() == 0); }

void LinePrinter::end() {
    newPage();
    if (pages.empty()) return;
    const auto done = std::make_shared<decltype(pages)>(std::exchange(pages, {}));
    const auto paintPage = [done](QPainter& painter, int page) {
        for (const Line& line : done->at(size_t(page)))
            paintLine(painter, QPointF(paperMargin, line.top), line.text, line.font,
                      paperSize.width() - 2 * paperMargin);
    };
    printDocument({title, int(done->size()), paintPage}, printer);
}
