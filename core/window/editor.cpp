#include "core/window/editor.h"

#include <QLayout>

#include "core/log/log.h"
#include "core/texts/textos.h"
#include "core/window/header.h"
#include "platform/doors/doors.h"

Editor::Editor(const WindowTable& table) : Window(table) {
    setWindowIcon(programIcon());
    // The layout keeps what it calls its menu bar at the top, as wide as the window.
    if (layout()) layout()->setMenuBar(new HeaderBand(this));
}

bool Editor::attempt(const std::function<void()>& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        showFailure(objectName(), error);
        return false;
    }
}
