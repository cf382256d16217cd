#include "platform/forms/proportional.h"

#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>

#include "platform/forms/table.h"

namespace {

constexpr int leastSide = pixels(4000);

bool keepsHeight(const QWidget* control) {
    return qobject_cast<const QPushButton*>(control) || qobject_cast<const QLineEdit*>(control) ||
           qobject_cast<const QComboBox*>(control);
}

}  // namespace

void ProportionalLayout::remember() {
    original = window.size();
    window.setMinimumSize(leastSide, leastSide);
    places.clear();
    for (auto* child : window.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (!child->isWindow()) places.insert(child, child->geometry());
}

void ProportionalLayout::adjust() const {
    if (original.isEmpty() || window.isMinimized()) return;
    const double across = double(window.width()) / original.width();
    const double down = double(window.height()) / original.height();
    for (auto place = places.begin(); place != places.end(); ++place) {
        QWidget* child = place.key();
        child->setGeometry(qRound(place->left() * across), qRound(place->top() * down),
                           qRound(place->width() * across),
                           keepsHeight(child) ? place->height() : qRound(place->height() * down));
    }
}
