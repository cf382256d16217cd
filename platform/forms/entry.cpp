/*
 * Follows how a box is entered and left, and holds the focus in it while its value is refused. A
 * box passes its events to takesEnter() and followFocus(), which mark it as inside and unchecked.
 * Leaving it by focus, by button or by moveFocus() leads through passesCheck() to depart(), which
 * signals left(). While a check runs, a property of the window makes followFocus() ignore the
 * focus events that the check causes.
 */
#include "platform/forms/entry.h"

#include <QApplication>
#include <QKeyEvent>
#include <QPointer>
#include <QScopeGuard>

#include "langqn/txt/common.h"
#include "platform/doors/doors.h"
#include "platform/forms/secondclick.h"
#include "platform/forms/window.h"

namespace {

// Marks a window while one of its boxes is checked: the moves of the focus that the message and the refusal
// cause are not the user's.
constexpr char checking[] = "checkingBox";

bool isChecking(const QWidget& control) { return control.window()->property(checking).toBool(); }

}  // namespace

Entry* Entry::of(QWidget* control) { return dynamic_cast<Entry*>(control); }

void Entry::enterLeadsTo(QWidget& target) {
    // The target is held by reference, so it must live as long as Enter can be pressed here.
    enter = [&target] { moveFocus(target); };
}

void Entry::tint(const QColor& ground) {
    QPalette colours;
    if (ground.isValid()) colours.setColor(QPalette::Base, ground);
    box.setPalette(colours);
}

bool Entry::takesEnter(QEvent* event) {
    if (event->type() != QEvent::KeyPress) return false;
    inside = unchecked = true;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (!enter || (key != Qt::Key_Return && key != Qt::Key_Enter)) return false;
    event->accept();
    takeTyped();
    // Only a wrong value is checked here. For any other, moveFocus() runs the check when enter
    // comes from enterLeadsTo().
    if (!isWrong() || passesCheck()) enter();
    return true;
}

void Entry::followFocus(QEvent* event) {
    const bool gained = event->type() == QEvent::FocusIn;
    if ((!gained && event->type() != QEvent::FocusOut) || isChecking(box)) return;
    const Qt::FocusReason reason = static_cast<QFocusEvent*>(event)->reason();
    if (!gained) return focusLost(reason);
    const bool comesBack =
        inside && (reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason);
    if (!comesBack && reason != Qt::MouseFocusReason) selectText();
    inside = unchecked = true;
}

void Entry::focusLost(Qt::FocusReason reason) {
    QWidget* next = QApplication::focusWidget();
    // With no next control in the same window, the box counts as still entered, as behind a
    // message box.
    if (!inside || !next || next == &box || next->window() != box.window()) return;
    takeTyped();
    if (reason == Qt::MenuBarFocusReason || !box.window()->isVisible()) return;
    // A check that is passed by here is made up for by the next button that doesn't cancel.
    const auto* button = qobject_cast<Button*>(next);
    // Tab merely reaches a cancelling button without pressing it, so the check still runs then.
    const bool cancelled =
        button && button->cancels && reason != Qt::TabFocusReason && reason != Qt::BacktabFocusReason;
    if (cancelled || !box.isVisible() || !box.isEnabled() || passesCheck()) return depart();
    if (reason == Qt::MouseFocusReason) dropThisClick();
}

QString Entry::typedText() const { return line->text(); }

// What its label calls it, or else what it holds.
QString Entry::caption() const {
    for (const QLabel* label : box.window()->findChildren<QLabel*>())
        if (label->buddy() == &box) return label->text().remove(u'&');
    return typedText();
}

bool Entry::passesCheck() {
    takeTyped();
    while (line && line->text().endsWith(u' ') && isWrong()) {  // behind a number it means nothing
        // Edits as a key would, so the undo history stays, which setText() would clear.
        line->end(false);
        line->backspace();
    }
    const bool wrong = isWrong();
    if (wrong || check) {
        const QPointer<QWidget> window = box.window();
        window->setProperty(checking, true);
        const auto done = qScopeGuard([&] {
            if (window) window->setProperty(checking, false);
        });
        if (wrong) showMessage((Txt::FaltaAlgunDato + caption()).text(), Icon::Information);
        // A wrong value never gets as far as check(), which can count on isWrong() being false.
        if (wrong || !check()) {
            bringPageToFront(box);
            box.setFocus();
            // followFocus() ignores the returning focus while the property is set, so its work is
            // done here by hand.
            selectText();
            inside = unchecked = true;
            return false;
        }
    }
    unchecked = false;
    return true;
}

void Entry::depart() {
    // Signals once for each stay: after leaveAll() or moveFocus(), the FocusOut that follows finds
    // inside false and does nothing.
    if (std::exchange(inside, false)) signalLeft();
}

bool Entry::leaveAll(QWidget& window) {
    // A button pressed from within a check would otherwise start that check again.
    if (isChecking(window)) return true;
    Entry* current = of(window.focusWidget());
    // A window that isn't the active one hears nothing of its focus.
    if (current && !window.isActiveWindow()) current->inside = current->unchecked = true;
    if (current && current->unchecked && !current->passesCheck()) return false;
    for (QWidget* control : window.findChildren<QWidget*>()) {
        Entry* entry = of(control);
        // Boxes left without a check, as for a cancelling button, are caught up on here. Those of
        // child windows are found too, but belong to their own window.
        if (entry && entry->unchecked && control->window() == &window && control->isEnabled() &&
            !entry->passesCheck())
            return false;
    }
    if (current) current->depart();
    return true;
}

bool moveFocus(QWidget& target) {
    QWidget& window = *target.window();
    if (!target.isEnabled() || !target.isVisibleTo(&window)) return false;
    Entry* current = Entry::of(window.focusWidget());
    if (current && &current->box != &target && current->inside && !isChecking(window)) {
        if (!current->passesCheck()) return false;
        // Must come before setFocus(), or focusLost() would check the box a second time.
        current->depart();
    }
    target.setFocus();
    if (Entry* entry = Entry::of(&target)) entry->selectText();
    return true;
}
