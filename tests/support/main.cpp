#include <gtest/gtest.h>

#ifdef QT_WIDGETS_LIB
#include "platform/forms/application.h"
#elif defined(QT_GUI_LIB)
#include <QGuiApplication>
#else
#include <QCoreApplication>
#endif

int main(int argc, char** argv) {
#ifdef QT_WIDGETS_LIB
    // Not the program's own application: there an error in a handler is told, here it must fail the test.
    const QApplication application(argc, argv);
    Application::applyLook();
#elif defined(QT_GUI_LIB)
    const QGuiApplication application(argc, argv);  // printing needs its fonts
#else
    const QCoreApplication application(argc, argv);
#endif
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
