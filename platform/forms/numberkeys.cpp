#include "platform/forms/numberkeys.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QWidget>

#include "platform/forms/entry.h"

namespace {

// The list of a drop-down box is a window of its own, whose parent is the box.
bool takesNumbers(const QObject* receiver) {
    for (; receiver; receiver = receiver->parent())
        if (const auto* box = dynamic_cast<const Entry*>(receiver)) return box->takesNumbers();
    return false;
}

// With Ctrl beside it, Alt may stand for AltGr.
bool isCommand(const QKeyEvent& key) {
    const QString text = key.text();
    return (key.modifiers() & (Qt::AltModifier | Qt::ControlModifier)) == Qt::AltModifier &&
           !text.isEmpty() && text[0].isLetterOrNumber();
}

}  // namespace

QChar numberSign(const QKeyEvent& key) {
    if (key.key() == Qt::Key_Dead_Acute || key.key() == Qt::Key_Dead_Grave) return u'\'';
    // What stands on the keys of the number pad, in the order of their codes from KP_Home to KP_Delete. Real
    // arrows have other codes. With Shift or Ctrl the person means the arrow.
    constexpr QStringView printed = u"7486293150.";
    const quint32 place = key.nativeVirtualKey() - 0xff95;
    const bool alone = (key.modifiers() & ~Qt::KeypadModifier) == 0;
    return alone && place < quint32(printed.size()) ? printed[place] : QChar();
}

bool NumberKeys::eventFilter(QObject* receiver, QEvent* event) {
    // An input method would keep the accent, and drop it at the next digit.
    if (event->type() == QEvent::InputMethodQuery && QGuiApplication::platformName() == "xcb") {
        auto& query = static_cast<QInputMethodQueryEvent&>(*event);
        if (query.queries() != Qt::ImEnabled || !takesNumbers(receiver)) return false;
        query.setValue(Qt::ImEnabled, false);
        query.accept();
        return true;
    }
    if (event->type() != QEvent::KeyPress) return false;
    const auto& key = static_cast<const QKeyEvent&>(*event);
    auto* box = qobject_cast<QWidget*>(receiver);
    if (isCommand(key) && box && (Entry::of(box) || box->testAttribute(Qt::WA_InputMethodEnabled))) {
        event->accept();
        return true;
    }
    const QChar sign = numberSign(key);
    if (sign.isNull() || !takesNumbers(receiver)) return false;
    QKeyEvent turned(QEvent::KeyPress, sign.unicode(), Qt::NoModifier, sign, key.isAutoRepeat());
    turned.setTimestamp(key.timestamp());
    QCoreApplication::sendEvent(receiver, &turned);
    event->accept();
    return true;
}
