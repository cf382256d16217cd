#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"

void Crea_fichero_ini() {
    EscribirLog("Función Crea_fichero_ini");
    if (Estado.ModoMultitienda) {
        if (Estado.NumeroTienda == 0) return;
        EscribirLog("Hay multi...");
    }
    if (Estado.NumeroTienda != 0) EscribirLog("Tienda actual <> 0");
    EscribirLog("tesselqn.ini = " + Rutas.RutaParametros);
    EscribirLog("pass.sec = " + besideProgram("pass.sec"));
    if (Rutas.RutaParametros.isEmpty()) return;
    const bool firstRun = !isPlainFile(Rutas.RutaParametros);
    LeerParametros();
    if (!firstRun || (!isUnattended() && Areas.PedirParametros())) return;
    GuardarParametros();
    LeerParametros();
}
