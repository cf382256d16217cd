#include "ui/main/areas.h"

#include "core/start/areas.h"
#include "core/state/ventana.h"
#include "core/window/principal.h"
#include "platform/forms/application.h"
#include "ui/main/corvane.h"

void ConectarPrincipal() {
    if (!Application::someoneIsThere()) return;
    Areas.MostrarPrincipal = [] {
        form<frmCorvane>();
        MostrarPrincipal();
    };
    Areas.IniciarCiclo = BloquearMenues;
    Areas.RefrescarGrafico = [] {
        if (isLoaded<frmCorvane>()) form<frmCorvane>().RefrescarGrafico();
    };
}
