/*
 * Fills the function slots through which the rest of the program reaches the user. connectWindows
 * first sets those that a run without a display needs too, such as the log, the failure handler
 * and a login that refuses. When someone is there it goes on to the notices, the login and the
 * exchange window, and the real login takes the place of the refusing one.
 */
#include "app/windows.h"

#include "admin/settings/servidora.h"
#include "automation/jobs/puertas.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/texts/textos.h"
#include "core/window/form2.h"
#include "core/window/header.h"
#include "core/window/principal.h"
#include "core/window/wait.h"
#include "importcontrol/windows/connect.h"
#include "interchange/exchange/globaldat.h"
#include "interchange/templates/propios.h"
#include "platform/doors/doors.h"
#include "platform/files/filewriter.h"
#include "platform/forms/application.h"
#include "platform/forms/windowlist.h"
#include "platform/print/printerdialog.h"
#include "platform/pump/pump.h"
#include "ui/admin/especial.h"
#include "ui/admin/login.h"
#include "ui/automation/proceso.h"
#include "ui/exchange/balglodat.h"
#include "ui/list/windows.h"
#include "ui/main/areas.h"
#include "ui/monitor/frmmonitor.h"
#include "ui/settings/configuracion.h"

namespace {

// Two empty texts mean that the wait is over. isLoaded is asked first, so that a notice that was
// never shown isn't touched.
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
    // Pending events are handled now: the caller goes straight on to create the database, and the
    // window would stay unpainted meanwhile.
    HacerEventos();
}

void showJob(const QString& text) {
    if (!text.isEmpty()) {
        form<Form1>().mostrar(text);
    } else if (isLoaded<Form1>()) {
        form<Form1>().unload();
    }
}

bool editIn(const QString& name) {
    // The QPointer turns null if the window is destroyed while it is shown, so unload is called
    // just on one that still exists. The result tells whether a window of that name was found, not
    // whether anything was edited.
    const QPointer<Window> window = windowNamed(name);
    if (!window) return false;
    window->showAndWait(VentanaPrincipal);
    if (window) window->unload();
    return true;
}

// A window that nobody sees would wait for ever.
bool refuseLogin() {
    EscribirLog(LeerTextoIdioma(Txt::AccesoDenegado) + " : no display");
    return false;
}

void connectExchangeWindow() {
    PuertasIntercambio.MostrarVentana = [](const QString& title) { form<FrmBalGloDat>().begin(title); };
    // A line that comes while the window isn't loaded is dropped; it doesn't open the window
    // again.
    PuertasIntercambio.dato = [](const QString& line) {
        if (isLoaded<FrmBalGloDat>()) form<FrmBalGloDat>().dato(line);
    };
    PuertasIntercambio.CerrarVentana = [] {
        if (isLoaded<FrmBalGloDat>()) form<FrmBalGloDat>().end();
    };
}

void tellOrEnd(const std::exception& error) {
    // A FatalError goes to TerminarPorError. Any other exception ends in a message box, and
    // control returns to whoever reported it.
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
    // Set ahead of the display check, because upgradeDatabase() calls it in runs without a display
    // too.
    Areas.GuardarPrimerMostrador = GuardarPrimerMostrador;
    // Stands until PedirLogin replaces it below. Without a display the start's logIn() gets false
    // from it and ends the program.
    Areas.PedirLogin = refuseLogin;
    ConectarPrincipal();
    if (!Application::someoneIsThere()) return;
    doors().wait = showWaitNotice;
    frmMonitor::install();
    ConectarVentanasImport();
    Areas.AvisarBaseNueva = showNewDatabaseNotice;
    Areas.HabilitarPrincipal = HabilitarPrincipal;
    Areas.VentanaDelante = VentanaDelante;
    Areas.FichasSinGuardar = Editor::unstoredRecords;
    Areas.PedirLogin = PedirLogin;
    Areas.PedirClaveEspecial = PedirClaveEspecial;
    Areas.PedirParametros = PedirParametros;
    PuertasTrabajo.MostrarProceso = showJob;
    PuertasTrabajo.EditarEn = editIn;
    connectExchangeWindow();
}
