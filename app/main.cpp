#include "core/start/main.h"

#include "app/signals.h"
#include "core/log/log.h"
#include "core/start/areas.h"
#include "core/start/fin.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/wait.h"
#include "platform/doors/doors.h"
#include "platform/forms/application.h"
#include "ui/admin/areas.h"

namespace {

void showWaitNotice(const QString& what, const QString& detail) {
    if (!what.isEmpty() || !detail.isEmpty()) {
        form<frmWAIT>().tell(what, detail);
    } else if (isLoaded<frmWAIT>()) {
        form<frmWAIT>().unload();
    }
}

}  // namespace

int main(int count, char** arguments) {
    Application application(count, arguments);
    Application::setApplicationDisplayName("TesselQN");
    Estado.LineaComandos = Application::arguments().mid(1);
    captionSource() = LeerTextoIdioma;
    doors().log = EscribirLog;
    Application::installDoors();
    if (Application::someoneIsThere()) doors().wait = showWaitNotice;
    endInOrderOnSignals();
    ConectarAdministracion();

    Main();
    // Without a main window nothing is left to do.
    if (!Areas.MostrarPrincipal) FinalizarPrograma(false);
    return Application::exec();
}
