#include "platform/forms/proportional.h"

#include <QAbstractButton>
#include <QLineEdit>

void ProportionalLayout::remember() {
    original = window.size();
    places.clear();
    for (auto* child : window.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (!child->isWindow()) places.insert(child, child->geometry());
}

void ProportionalLayout::adjust() const {
    if (original.isEmpty()) return;
    const double across = double(window.width()) / original.width();
    const double down = double(window.height()) / original.height();
    for (auto place = places.begin(); place != places.end(); ++place) {
        QWidget* child = place.key();
        const bool keepsHeight = qobject_cast<QAbstractButton*>(child) || qobject_cast<QLineEdit*>(child);
        child->setGeometry(qRound(place->left() * across), qRound(place->top() * down),
                           qRound(place->width() * across),
                           keepsHeight ? place->height() : qRound(place->height() * down));
    }
}
