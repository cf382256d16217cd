/*
 * Moves and stretches a window's direct children in proportion to its size. remember() notes their
 * places, and adjust() works from those notes, not from the present places, so rounding errors
 * don't add up. Until remember() has run, adjust() does nothing.
 */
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
    original = window.contentsRect();
    window.setMinimumSize(leastSide, leastSide);
    places.clear();
    for (auto* child : window.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (!child->isWindow() && child->y() >= original.top())
            places.insert(child, child->geometry().translated(0, -original.top()));
}

void ProportionalLayout::adjust() const {
    if (original.isEmpty() || window.isMinimized()) return;
    // From 400 to 600 pixels across is a factor of 1.5: a child at 40 that was 100 wide goes to 60
    // and becomes 150 wide.
    const double across = double(window.width()) / original.width();
    const double down = double(window.contentsRect().height()) / original.height();
    for (auto place = places.begin(); place != places.end(); ++place) {
        QWidget* child = place.key();
        child->setGeometry(qRound(place->left() * across), original.top() + qRound(place->top() * down),
                           qRound(place->width() * across),
                           keepsHeight(child) ? place->height() : qRound(place->height() * down));
    }
}
