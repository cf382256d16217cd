/*
 * Swallows surplus mouse presses in event filters, before a control can react. SecondClick
 * compares each press with the click before it and keeps the verdict in dropping, so that the
 * double-click event and the release share the fate of their press. dropThisClick() makes a filter
 * that takes one press or wheel turn at most and deletes itself.
 */
#include "platform/forms/secondclick.h"

#include <QApplication>
#include <QTimer>
#include <QWindow>

#include "platform/forms/controls.h"

namespace {

class ClickDropper : public QObject {
  public:
    ClickDropper() : QObject(qApp) {
        qApp->installEventFilter(this);
        // Once the event loop runs again the filter goes, whether or not a click has come.
        QTimer::singleShot(0, this, &QObject::deleteLater);
    }

    bool eventFilter(QObject*, QEvent* event) override {
        const QEvent::Type type = event->type();
        if (type != QEvent::MouseButtonPress && type != QEvent::MouseButtonDblClick && type != QEvent::Wheel)
            return false;
        qApp->removeEventFilter(this);
        event->accept();
        return true;
    }
};

}  // namespace

void dropThisClick() { new ClickDropper; }

bool SecondClick::eventFilter(QObject* receiver, QEvent* event) {
    // All clicks of the user pass through the window that gets them from the system.
    if (!receiver->isWindowType()) return false;
    const QEvent::Type type = event->type();
    if (type == QEvent::MouseButtonDblClick) return dropping;  // it follows its press
    if (type != QEvent::MouseButtonPress && type != QEvent::MouseButtonRelease) return false;
    const auto& click = static_cast<const QMouseEvent&>(*event);
    if (type == QEvent::MouseButtonPress) {
        dropping = isDropped(static_cast<QWindow&>(*receiver), click);
        lastWindow = receiver;
        lastPlace = click.globalPosition().toPoint();
    }
    // Releases and dropped presses set the time too, so of a quick series on one button only the
    // first click gets through.
    lastTime = click.timestamp();
    return type == QEvent::MouseButtonPress ? dropping : std::exchange(dropping, false);
}

bool SecondClick::isDropped(QWindow& window, const QMouseEvent& press) const {
    const int away = (press.globalPosition().toPoint() - lastPlace).manhattanLength();
    if (press.timestamp() - lastTime >= quint64(QApplication::doubleClickInterval()) ||
        away > QApplication::startDragDistance())
        return false;
    // The press is soon and near by now. Within one window it is dropped only over a button
    // without steps, so a double click in a list still works.
    if (&window != lastWindow) return true;
    const QWidget* content = QWidget::find(window.winId());
    QWidget* control = content ? content->childAt(press.position().toPoint()) : nullptr;
    const auto* button = qobject_cast<Button*>(control);
    return button ? !button->steps : qobject_cast<QPushButton*>(control) != nullptr;
}
