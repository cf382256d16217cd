#pragma once
#include <gtest/gtest.h>

#include <QApplication>

#include "tests/support/windows.h"

// Windows driven by the keyboard alone.

inline void waitUntilActive(Window& window) {
    window.activateWindow();  // there is no window manager to do it
    ASSERT_TRUE(QTest::qWaitFor([&] { return QApplication::activeWindow() == &window; }, 60000));
}

template <class W>
W& opened() {
    W& window = form<W>();
    window.show();
    waitUntilActive(window);
    return window;
}

// To whatever has the focus: "\n" is Enter, "\t" Tab, "\b" Backspace.
inline void keys(const QString& text) {
    for (const QChar key : text) {
        QWidget* focused = QApplication::focusWidget();
        ASSERT_TRUE(focused) << qPrintable(text);
        const int code = key == u'\n'   ? Qt::Key_Return
                         : key == u'\t' ? Qt::Key_Tab
                         : key == u'\b' ? Qt::Key_Backspace
                                        : Qt::Key_unknown;
        QTest::sendKeyEvent(QTest::Click, focused, Qt::Key(code), key, Qt::NoModifier);
    }
}

inline QString focusName() {
    return QApplication::focusWidget() ? QApplication::focusWidget()->objectName() : QString();
}

inline void closeWindows() {
    for (QWidget* open : QApplication::topLevelWidgets())
        if (auto* window = qobject_cast<Window*>(open)) window->unload();
    QTest::qWait(1);
}
