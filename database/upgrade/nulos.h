#pragma once
#include "core/state/estado.h"

// Null texts become a blank, null numbers 0; the key table and the logs keep theirs. After every upgrade.
// A failure stands in the log only.
void CorregirNulos(const QString& ruta = Rutas.RutaBaseDatos);

// The same after an import or a capture. The sales, which neither touches, are left out: to look through
// those of a year takes seconds.
void CorregirNulosBaseMaestra();
