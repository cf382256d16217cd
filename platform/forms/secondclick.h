#pragma once
#include <QObject>
#include <QPoint>
#include <QPointer>

class QMouseEvent;
class QWindow;

// Whoever double-clicks a button means one click. The second one is dropped where it would press a button
// again (see Button::steps), and where another window has come or gone under the pointer since the first.
//
// It is dropped before any control hears of it, also the focus. Only the times of the events count: while the
// program is busy with the first click, the second one waits.
class SecondClick : public QObject {
  public:
    using QObject::QObject;
    bool eventFilter(QObject* receiver, QEvent* event) override;

  private:
    bool isDropped(QWindow& window, const QMouseEvent& press) const;

    QPointer<QObject> lastWindow;
    QPoint lastPlace;
    quint64 lastTime = 0;
    bool dropping = false;
};

// Qt moves the focus first and delivers the click afterwards: this drops the one that is on its way.
void dropThisClick();
