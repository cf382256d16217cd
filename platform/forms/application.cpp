#include "platform/forms/application.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFont>
#include <QPalette>
#include <QStyleFactory>

#include "platform/doors/doors.h"

namespace {

// Without a display the windows exist, but nowhere.
int& withChosenScreen(int& count) {
    if (qEnvironmentVariableIsEmpty("DISPLAY") && qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY") &&
        qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    // Started by cron there is no session; Qt would complain at every run.
    if (qEnvironmentVariableIsEmpty("XDG_RUNTIME_DIR")) {
        const QByteArray folder = "/tmp/runtime-" + QByteArray::number(getuid());
        mkdir(folder.constData(), 0700);
        qputenv("XDG_RUNTIME_DIR", folder);
    }
    return count;
}

QPalette calmPalette() {
    constexpr QRgb ink = 0x222B33;
    const std::pair<QPalette::ColorRole, QRgb> colours[] = {
        {QPalette::Window, 0xF3F5F6},
        {QPalette::WindowText, ink},
        {QPalette::Base, 0xFFFFFF},
        {QPalette::Text, ink},
        {QPalette::AlternateBase, 0xF0F4F7},
        {QPalette::Button, 0xE6EAED},
        {QPalette::ButtonText, ink},
        {QPalette::Highlight, 0x0C51B3},  // the blue of the header picture
        {QPalette::Link, 0x0C51B3},
        {QPalette::HighlightedText, 0xFFFFFF},
        {QPalette::PlaceholderText, 0x8A959E},
    };
    QPalette palette;
    for (const auto& [role, colour] : colours) palette.setColor(role, QColor(colour));
    for (const auto role : {QPalette::WindowText, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, QColor(0x8A959E));
    // What stands in a locked box is still meant to be read.
    palette.setColor(QPalette::Disabled, QPalette::Text, QColor(0x55606A));
    palette.setColor(QPalette::Disabled, QPalette::Base, QColor(0xF3F5F6));
    return palette;
}

}  // namespace

Application::Application(int& count, char** arguments) : QApplication(withChosenScreen(count), arguments) {
    applyLook();
    setQuitOnLastWindowClosed(false);
}

void Application::applyLook() {
    setStyle(QStyleFactory::create("Fusion"));
    setPalette(calmPalette());
    QFont letters("Liberation Sans");
    letters.setPixelSize(13);
    setFont(letters);
}

bool Application::someoneIsThere() { return platformName() != "offscreen" && platformName() != "minimal"; }

bool Application::notify(QObject* receiver, QEvent* event) {
    try {
        return QApplication::notify(receiver, event);
    } catch (const std::exception& error) {
        showFailure("Error", error);
        return true;
    }
}
