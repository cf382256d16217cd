#pragma once
#include "core/state/parametros.h"

// How many of the five scale families the shop has.
inline int ContarSistemasActivos() {
    return Parametros.UsarWeylo + Parametros.UsarKD40 + Parametros.UsarZemoNet + Parametros.UsarOrbelBX +
           Parametros.UsarLQ7;
}

// From now on the program talks to the server scale of the settings. Always True.
inline bool SeleccionarIpBalanza() {
    Parametros.IpBalanzaActual = Parametros.IpVektaQN;
    return true;
}
