/*
 * Adds up the settings of the five scale families and copies the server scale's address into the
 * current one.
 */
#include "core/settings/sistemas.h"

#include "core/state/parametros.h"

int ContarSistemasActivos() {
    const ParametrosTienda& p = Parametros;
    return p.UsarWeylo + p.UsarKD40 + p.UsarZemoNet + p.UsarOrbelBX + p.UsarLQ7;
}

bool SeleccionarIpBalanza() {
    Parametros.IpBalanzaActual = Parametros.IpVektaQN;
    return true;
}
