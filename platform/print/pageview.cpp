#include "platform/print/pageview.h"

#include <QPainter>

#include "platform/doors/doors.h"
#include "platform/print/labelsheet.h"
#include "platform/print/lettering.h"

namespace {
constexpr int border = 10;  // pixels around the paper
}

PageView::PageView(QWidget* parent) : QWidget(parent) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

void PageView::showPage(PrintDocument shown, int number) {
    document = std::move(shown);
    page = number;
    failure.clear();
    update();
}

QSize PageView::sizeAt(double zoom) const {
    return paperSize * (zoom * logicalDpiX() / twipsPerInch) + QSize(2 * border, 2 * border);
}

void PageView::paintEvent(QPaintEvent*) {
    QRect paper({}, paperSize.scaled(size() - QSize(2 * border, 2 * border), Qt::KeepAspectRatio));
    if (paper.isEmpty()) return;
    paper.moveCenter(rect().center());
    QPainter painter(this);
    painter.fillRect(paper.adjusted(-1, -1, 2, 2), palette().color(QPalette::Dark));
    painter.fillRect(paper, Qt::white);
    painter.setClipRect(paper);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(paper.topLeft());
    const double scale = double(paper.width()) / paperSize.width();
    painter.scale(scale, scale);
    paintPaper(painter);
    painter.setPen(Qt::black);
    if (page >= document.pageCount) return;
    // No message box can open while a widget paints: the paper itself tells what went wrong.
    const QTransform onPaper = painter.transform();
    try {
        if (failure.isEmpty()) document.paintPage(painter, page);
    } catch (const std::exception& error) {
        failure = QString::fromUtf8(error.what());
        writeLog("Error: " + failure);
        painter.setTransform(onPaper);
        painter.fillRect(QRect({}, paperSize), Qt::white);
    }
    paintText(painter, QRect({}, paperSize), failure, {{.size = 14}, Qt::AlignCenter, Qt::red});
}

void LabelSheetView::paintPaper(QPainter& painter) {
    painter.setPen(QPen(palette().color(QPalette::Mid), 0, Qt::DashLine));
    for (int label = 0; label < labelsPerSheet; ++label) painter.drawRect(labelPlace(label));
}
