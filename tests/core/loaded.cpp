// A library that a program loads while it runs.
#include "core/state/ventana.h"

extern "C" int tellTheShop() {
    Ventana.LblGA = Rutas.RutaBaseDatos;
    return Parametros.DiasTotales;
}
