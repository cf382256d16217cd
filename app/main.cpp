#include "app/start/main.h"

#include "app/signals.h"
#include "app/windows.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/forms/application.h"
#include "ui/admin/areas.h"
#include "ui/automation/areas.h"
#include "ui/exchange/areas.h"
#include "ui/main/areas.h"
#include "ui/settings/areas.h"

int main(int count, char** arguments) {
    Application application(count, arguments);
    Estado.LineaComandos = Application::arguments().mid(1);
    endInOrderOnSignals();
    connectWindows();
    ConectarAdministracion();
    ConectarAutomatizacion();
    ConectarConfiguracion();
    ConectarIntercambio();
    ConectarPrincipal();

    Main();
    if (!Areas.HayPrincipal && !Parametros.RecepcionContinua) {
        EscribirLog("Sin pantalla y sin Recepción contínua de Tiquets no queda nada que hacer");
        FinalizarPrograma(false);
    }
    return Application::exec();
}
