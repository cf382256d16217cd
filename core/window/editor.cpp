#include "core/window/editor.h"

#include <QLayout>

#include "core/log/log.h"
#include "core/texts/textos.h"
#include "core/window/header.h"
#include "platform/data/error.h"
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
        EscribirLog(objectName() + ": " + error.what());
        showMessage(errorText(error), Icon::Critical);
        return false;
    }
}

QString errorText(const std::exception& error) {
    const auto* fault = dynamic_cast<const DatabaseError*>(&error);
    if (!fault) return QString::fromUtf8(error.what());
    if (fault->number == DatabaseError::InUse || fault->number == DatabaseError::RowLocked)
        return LeerTextoIdioma(972);
    return QString::number(fault->number) + ": " + fault->description;
}
