#pragma once
#include <QString>

#include "platform/doors/hook.h"

// The day that is exported, dd/mm/yyyy.
inline QString FechaMarvex;

struct AvanceMarvex {
    Hook<void(int tienda)> tienda = doesNothing;        // its file is begun
    Hook<void(int registros)> registros = doesNothing;  // written into it so far
};

// Writes that day's article sales of every shop of `tiendas.mdb` for the Marvex system: `datos3<shop>.dat`,
// numbered from `marvexnum.txt`, the former file as `.bak`. A shop that fails keeps its files and stops no
// other. Every failure stands in the log; only a run without any leaves the marker `marvexfin`.
void ExportarMarvex(const AvanceMarvex& avance = {});
