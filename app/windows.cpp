#include "app/windows.h"

#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/texts/textos.h"
#include "core/window/form2.h"
#include "core/window/header.h"
#include "core/window/principal.h"
#include "core/window/wait.h"
#include "importcontrol/windows/connect.h"
#include "interchange/templates/propios.h"
#include "platform/doors/doors.h"
#include "platform/files/filewriter.h"
#include "platform/forms/application.h"
#include "platform/print/printerdialog.h"
#include "platform/pump/pump.h"
#include "ui/list/windows.h"
#include "ui/monitor/frmmonitor.h"

namespace {

void showWaitNotice(const QString& what, const QString& detail) {
    if (!what.isEmpty() || !detail.isEmpty()) {
        form<frmWAIT>().tell(what, detail);
    } else if (isLoaded<frmWAIT>()) {
        form<frmWAIT>().unload();
    }
}

void showNewDatabaseNotice(bool visible) {
    if (!visible) return form<Form2>().unload();
    form<Form2>().show();
    HacerEventos();
}

void tellOrEnd(const std::exception& error) {
    if (const auto* fatal = dynamic_cast<const FatalError*>(&error)) TerminarPorError(*fatal);
    showMessage(errorText(error), Icon::Critical);
}

}  // namespace

void connectWindows() {
    Application::setWindowIcon(programIcon());
    programWindows() = allWindows();
    doors().log = EscribirLog;
    doors().failure = tellOrEnd;
    isOwnFile = EsDelPrograma;
    Application::installDoors();
    installPrinterDoor();
    if (!Application::someoneIsThere()) return;
    doors().wait = showWaitNotice;
    frmMonitor::install();
    ConectarVentanasImport();
    Areas.AvisarBaseNueva = showNewDatabaseNotice;
    Areas.HabilitarPrincipal = HabilitarPrincipal;
    Areas.VentanaDelante = VentanaDelante;
    Areas.FichasSinGuardar = Editor::unstoredRecords;
}
