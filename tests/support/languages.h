#pragma once
#include <QStackedWidget>
#include <QTabWidget>

#include "core/texts/textos.h"
#include "platform/forms/windowlist.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"

// Captions from the text catalogue, in the language of the settings (0, 1000, 2000, 3000).
inline void speak(int language) {
    Parametros.IdiomaActual = language;
    CargarTextosIdioma();
}

// No word of what the window shows now is cut off or covered, no Alt key is doubled, and it fits a screen of
// 1024 x 768 with its frame.
inline void expectFits(Window& window, const QString& name) {
    // New words take effect layout by layout, from event to event.
    QTest::qWait(1);
    const auto faults = [&] { return cutOff(window) + overlapping(window); };
    if (!QTest::qWaitFor([&] { return faults().isEmpty(); }, 5000))
        ADD_FAILURE() << qPrintable(name) << " cuts off " << qPrintable(faults().join(' '));
    EXPECT_EQ(doubledKeys(window).join(' ').toStdString(), "") << qPrintable(name) << " doubles Alt keys";
    EXPECT_TRUE(window.width() <= 1016 && window.height() <= 736)
        << qPrintable(name) << " is " << window.width() << " x " << window.height();
    picture(window, name);
}

// The same for each of its pages in each language. Leaves the window shown, in Spanish.
inline void expectFitsInAllLanguages(Window& window, const QString& name) {
    window.show();
    for (int language : {3000, 2000, 1000, 0}) {
        speak(language);
        const QString inLanguage = u"%1-%2"_qs.arg(name).arg(language / 1000);
        expectFits(window, inLanguage);
        int number = 0;
        for (QStackedWidget* stack : window.findChildren<QStackedWidget*>()) {
            const auto* tabs = qobject_cast<QTabWidget*>(stack->parent());
            QWidget* const front = stack->currentWidget();
            for (int page = 0; page < stack->count(); ++page) {
                if (tabs && !tabs->isTabVisible(page)) continue;
                window.goTo(*stack->widget(page));
                expectFits(window, u"%1-page%2"_qs.arg(inLanguage).arg(number++));
            }
            if (front) window.goTo(*front);
        }
    }
}

// For the list of a program: opens each window, looks at it so, and closes it.
inline void expectAllFit(const WindowList& windows) {
    for (const ListedWindow& listed : windows) {
        SCOPED_TRACE(listed.name);
        speak(0);
        Window& window = listed.open();
        expectFitsInAllLanguages(window, listed.name);
        window.unload();
        QTest::qWait(1);
    }
}
