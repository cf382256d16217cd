#pragma once
#include <QLayout>
#include <QTest>
#include <QTimer>

#include "platform/forms/window.h"

// A window driven as a user drives it.

inline void type(QWidget& control, const QString& keys) {
    control.setFocus();
    QTest::keyClicks(&control, keys);
}

// As the system tells of them: all keys wait until events run. "\t" is Tab.
inline void typeAhead(QWidget& window, const QString& keys) {
    for (const QChar key : keys)
        qt_handleKeyEvent(window.windowHandle(), QEvent::KeyPress,
                          key == u'\t' ? int(Qt::Key_Tab) : key.unicode(), {}, key);
}

inline void press(QWidget& control, Qt::Key key) { QTest::keyClick(&control, key); }

inline void click(QWidget& control) {
    // Option and check boxes answer on their mark and words only.
    const bool marked = control.inherits("QRadioButton") || control.inherits("QCheckBox");
    QTest::mouseClick(&control, Qt::LeftButton, {}, marked ? QPoint(8, control.height() / 2) : QPoint());
}

// Does something while a window is waited for.
inline void soon(std::function<void()> work) { QTimer::singleShot(20, qApp, std::move(work)); }

// For looking at a window: saves it as a picture where TESSELQN_PICTURES names a folder.
inline void picture(QWidget& window, const QString& name) {
    const QString folder = qEnvironmentVariable("TESSELQN_PICTURES");
    if (!folder.isEmpty()) window.grab().save(folder + '/' + name + ".png");
}

// Names of the labels and buttons whose words don't fit into their place.
inline QStringList cutOff(const Window& window) {
    QStringList names;
    for (const QWidget* control : window.findChildren<QWidget*>()) {
        const bool holdsWords = control->inherits("QLabel") || control->inherits("QAbstractButton");
        if (!holdsWords || !control->isVisible() || control->property("text").toString().isEmpty()) continue;
        const int height = control->hasHeightForWidth() ? control->heightForWidth(control->width())
                                                        : control->sizeHint().height();
        const bool wraps = control->hasHeightForWidth();
        if ((!wraps && control->sizeHint().width() > control->width()) || height > control->height())
            names.append(control->objectName());
    }
    return names;
}

// Names of the controls that share their Alt key with another one that is seen.
inline QStringList doubledKeys(const Window& window) {
    QStringList names;
    QMap<QKeySequence, QString> taken;
    for (const QWidget* control : window.findChildren<QWidget*>()) {
        const bool named = control->inherits("QAbstractButton") || control->inherits("QLabel");
        const QKeySequence key =
            QKeySequence::mnemonic(control->property(named ? "text" : "title").toString());
        if (key.isEmpty() || !control->isVisible()) continue;
        if (taken.contains(key)) names.append(taken[key] + '/' + control->objectName());
        taken.insert(key, control->objectName());
    }
    return names;
}

// Names of the controls that a layout has pushed over each other. Given places may overlap on purpose.
inline QStringList overlapping(const Window& window) {
    QStringList names;
    QList<const QWidget*> seen;
    for (const QWidget* control : window.findChildren<QWidget*>()) {
        const QWidget* holder = control->parentWidget();
        const bool laidOut =
            holder->layout() && holder->layout()->sizeConstraint() != QLayout::SetNoConstraint;
        if (!laidOut || control->objectName().isEmpty() || !control->isVisible() || control->isWindow())
            continue;
        for (const QWidget* other : std::as_const(seen))
            if (other->parentWidget() == holder && other->geometry().intersects(control->geometry()))
                names.append(other->objectName() + '/' + control->objectName());
        seen.append(control);
    }
    return names;
}
