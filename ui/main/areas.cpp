#include "ui/main/areas.h"

#include "automation/plugin/plugin.h"
#include "core/state/areas.h"
#include "core/window/principal.h"
#include "platform/forms/application.h"
#include "ui/main/bandeja.h"
#include "ui/main/comandos.h"
#include "ui/main/corvane.h"

void ConectarPrincipal() {
    Areas.RefrescarGrafico = [] {
        if (isLoaded<frmCorvane>()) form<frmCorvane>().RefrescarGrafico();
    };
    if (!Application::someoneIsThere()) return;
    Areas.HayPrincipal = true;
    ApartarPrincipal = ApartarDuranteElPlugin;
    Areas.MostrarPrincipal = [] {
        form<frmCorvane>();
        if (!Parametros.IconificarInicio) return MostrarPrincipal();
        // The start has asked for no login yet, and the cycle doesn't wait for one.
        if (!EsconderEnBandeja()) QTimer::singleShot(0, EntrarYMostrar);
    };
}
