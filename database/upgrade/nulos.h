#pragma once
#include "core/state/estado.h"

// Null texts become a blank, null numbers 0; the key table and the logs keep theirs. After every upgrade,
// import and capture. A failure stands in the log only.
void CorregirNulos(const QString& ruta = Rutas.RutaBaseDatos);
