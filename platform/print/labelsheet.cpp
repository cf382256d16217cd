#include "platform/print/labelsheet.h"

#include <QPainter>
#include <stdexcept>

QRect labelPlace(int label) {
    constexpr int columns = 2, rows = labelsPerSheet / columns;
    constexpr int width = (paperSize.width() - 2 * paperMargin) / columns;
    constexpr int height = (paperSize.height() - 2 * paperMargin) / rows;
    return {paperMargin + label % columns * width, paperMargin + label / columns * height, width, height};
}

PrintDocument labelSheet(int count, PaintLabel paintLabel, const QString& title) {
    if (count > labelsPerSheet) throw std::logic_error("more labels than a sheet holds");
    const auto paintPage = [count, paintLabel = std::move(paintLabel)](QPainter& painter, int) {
        for (int label = 0; label < count; ++label) {
            const QRect place = labelPlace(label);
            painter.save();
            painter.setClipRect(place, Qt::IntersectClip);
            painter.translate(place.topLeft());
            paintLabel(painter, place.size(), label);
            painter.restore();
        }
    };
    return {title, 1, paintPage};
}
