#include "app/start/main.h"

#include "app/signals.h"
#include "app/windows.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/forms/application.h"

int main(int count, char** arguments) {
    Application application(count, arguments);
    Estado.LineaComandos = Application::arguments().mid(1);
    endInOrderOnSignals();
    connectWindows();

    Main();
    if (!Areas.HayPrincipal && !Parametros.RecepcionContinua) {
        EscribirLog("Sin pantalla y sin Recepción contínua de Tiquets no queda nada que hacer");
        FinalizarPrograma(false);
    }
    return Application::exec();
}
