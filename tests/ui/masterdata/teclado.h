#pragma once
#include <QApplication>

#include "tests/support/content.h"
#include "tests/support/languages.h"
#include "tests/support/otherprogram.h"
#include "tests/support/shop.h"

// Editors driven by the keyboard alone.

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

class Editing : public InShop {
  protected:
    Editing() { speak(0); }
    ~Editing() override { closeWindows(); }

    QString rows(const QString& sql) const { return content(shop, sql); }
    QString told() { return person.messages.isEmpty() ? QString() : person.messages.takeLast().text; }

    // While another program writes.
    void whileHeld(const std::function<void()>& work) {
        shop.setWait(20);
        const OtherProgram writer([&](auto ready) {
            const Database other = Database::open(Rutas.RutaBaseDatos);
            other.execute("BEGIN IMMEDIATE");
            ready();
            pause();
        });
        work();
    }
};
