/*
 * Hooks two settings functions into `Areas`; the one that asks for parameters only where someone
 * is there.
 */
#include "ui/settings/areas.h"

#include "admin/settings/servidora.h"
#include "core/state/areas.h"
#include "platform/forms/application.h"
#include "ui/settings/configuracion.h"

void ConectarConfiguracion() {
    Areas.GuardarPrimerMostrador = GuardarPrimerMostrador;
    if (Application::someoneIsThere()) Areas.PedirParametros = PedirParametros;
}
