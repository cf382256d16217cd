#include <gtest/gtest.h>

#include <QThread>
#include <QTime>

#ifdef QT_WIDGETS_LIB
#include "platform/forms/application.h"
#elif defined(QT_GUI_LIB)
#include <QGuiApplication>
#else
#include <QCoreApplication>
#endif

namespace {

// Many tests sell today and close that day afterwards: the date must not change between.
void waitForMidnight() {
    constexpr int longestTest = 60;  // seconds
    const int left = QTime::currentTime().secsTo(QTime(23, 59, 59));
    if (left < longestTest) QThread::sleep(left + 1);
}

}  // namespace

int main(int argc, char** argv) {
    waitForMidnight();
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
