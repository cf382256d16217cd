/*
 * Supplies the window icon and the header picture, and paints that picture as a band of fixed
 * height. The constructor takes the height from the picture; paintEvent then fits the band to the
 * window's width by stretching the middle, while both halves keep their proportions.
 */
#include "core/window/header.h"

#include <QPainter>

#include "platform/files/paths.h"

QIcon programIcon() { return QIcon(besideProgram("langqn/program.ico")); }

QPixmap headerPicture() {
    const QPixmap own(besideProgram("bar.jpg"));
    return own.isNull() ? QPixmap(besideProgram("langqn/header@2x.png")) : own;
}

HeaderBand::HeaderBand(QWidget* parent, Band band) : QWidget(parent), picture(headerPicture()) {
    constexpr int low = 30;
    // Counted in device-independent pixels: an @2x file 120 pixels high makes a band of 60, or of
    // 30 when low.
    const int whole = picture.isNull() ? 0 : int(picture.deviceIndependentSize().height());
    setFixedHeight(band == Band::Low ? qMin(low, whole) : whole);
    setMinimumWidth(height() * 9 / 2);  // the name is never cut
}

void HeaderBand::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Picture pixels to one of the band: 120 over 60 is 2, so a half of 600 pixels takes 300.
    const double scale = double(picture.height()) / height();
    // The name stands in the left half, the pattern in the right one; one column between them is drawn out.
    const int half = picture.width() / 2, left = int(half / scale),
              right = int((picture.width() - half) / scale);
    painter.drawPixmap(QRect(0, 0, width(), height()), picture, QRect(half, 0, 1, picture.height()));
    painter.drawPixmap(QRect(width() - right, 0, right, height()), picture,
                       QRect(half, 0, picture.width() - half, picture.height()));
    // Drawn last, so that the name stays on top where the halves overlap in a narrow window.
    painter.drawPixmap(QRect(0, 0, left, height()), picture, QRect(0, 0, half, picture.height()));
}
