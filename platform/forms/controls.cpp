/*
 * Unless it cancels, a button first lets the boxes of its window settle through Entry::leaveAll(),
 * and nothing is clicked when one refuses. press() and a shortcut then take the focus before they
 * click. An option button that is chosen clears its siblings, and a picture is scaled afresh from
 * its stored original whenever it is set or resized.
 */
#include "platform/forms/controls.h"

#include <QMouseEvent>
#include <QScopedValueRollback>

namespace {

// False: a question that came up on the way has led back.
bool takesFocus(Button& button) {
    button.setFocus(Qt::ShortcutFocusReason);
    return button.window()->focusWidget() == &button;
}

}  // namespace

bool Button::boxesLetGo() {
    // Handlers that run while the boxes are left can see which button is the cause. The earlier
    // value comes back afterwards, also when presses are nested.
    const QScopedValueRollback<const Button*> now(beingPressed, this);
    return cancels || Entry::leaveAll(*window());
}

void Button::press() {
    if (isEnabled() && isVisible() && boxesLetGo() && takesFocus(*this)) click();
}

bool Button::event(QEvent* event) {
    const QEvent::Type type = event->type();
    const bool space = type == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Space;
    const bool mouse = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick;
    // Returning true keeps the event from QPushButton, so no click comes of it.
    if ((space || mouse || type == QEvent::Shortcut) && isEnabled() && !boxesLetGo()) return true;
    if (type != QEvent::Shortcut) return QPushButton::event(event);
    // At once: while Qt lets a button blink, the keys typed next would be lost.
    if (takesFocus(*this) && !static_cast<QShortcutEvent*>(event)->isAmbiguous()) click();
    return true;
}

OptionButton::OptionButton(QWidget* parent) : QRadioButton(parent) {
    // Qt's own groups can't go back to "none chosen".
    setAutoExclusive(false);
    connect(this, &QRadioButton::toggled, this, [this](bool chosen) {
        // The siblings unchecked below send toggled(false) too; without this return they would
        // clear the new choice again.
        if (!chosen || !parentWidget()) return;
        for (auto* other : parentWidget()->findChildren<OptionButton*>(Qt::FindDirectChildrenOnly))
            if (other != this) other->setChecked(false);
    });
}

void ListBox::append(const QString& line, int most) {
    addItem(line);
    while (most > 0 && count() > most) delete takeItem(0);
    scrollToBottom();
}

void ListBox::setTicked(int row, bool ticked) {
    item(row)->setCheckState(ticked ? Qt::Checked : Qt::Unchecked);
}

void Label::mousePressEvent(QMouseEvent* event) {
    QLabel::mousePressEvent(event);
    pressed = event->button() == Qt::LeftButton;
}

void Label::mouseReleaseEvent(QMouseEvent* event) {
    QLabel::mouseReleaseEvent(event);
    if (std::exchange(pressed, false) && rect().contains(event->pos())) emit clicked();
}

PictureBox::PictureBox(QWidget* parent) : Label(parent) {
    setAlignment(Qt::AlignCenter);
    setMinimumSize(1, 1);
}

void PictureBox::setPicture(const QPixmap& picture) {
    original = picture;
    fit();
}

void PictureBox::resizeEvent(QResizeEvent* event) {
    Label::resizeEvent(event);
    fit();
}

void PictureBox::fit() {
    if (original.isNull()) return clear();
    const QSizeF natural = original.deviceIndependentSize();
    const bool larger = natural.width() > width() || natural.height() > height();
    // In pixels of the picture: at a ratio of 2, 800 x 400 pixels count as 400 x 200. A label of
    // 100 x 100 then gives a room of 200 x 200, and the result has 200 x 100.
    const QSize room = size() * original.devicePixelRatio();
    setPixmap(larger ? original.scaled(room, Qt::KeepAspectRatio, Qt::SmoothTransformation) : original);
}
