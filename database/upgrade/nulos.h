#pragma once
#include "core/state/estado.h"
#include "platform/data/database.h"

// Null texts become a blank, null numbers 0; the tables of keys and VAT types and the logs keep theirs. After
// every upgrade, import and capture; of large tables only the rows that hold a null are read. A failure
// stands in the log only, but a damaged file fails a job of the command line (DatabaseError).
void CorregirNulos(const QString& ruta = Rutas.RutaBaseDatos);

// CorregirNulos() makes indexes over nearly every column to find those rows. A column can't be dropped while
// an index names it: call this first. The next clean-up makes the indexes again.
void QuitarIndicesNulos(const Database& base);
