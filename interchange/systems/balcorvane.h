#pragma once
#include "interchange/convert/conversion.h"
#include "interchange/exchange/globaldat.h"

// The article file of the Bal_Corvane shop system. Its tickets go back by tiquetsrx.h.

// `Bal_Corvane.txt` in the folder that `pluasc.dir` names; that file is made when it is missing.
QString FicheroBalCorvane();

// Takes the file by renaming it, and makes `galvix.TXT` and `global.dat` of it. One that was taken earlier
// and never imported goes first: the new one waits then.
Convertido ConvertirBalCorvane();

// Converts and imports what waits; a taken file is deleted only then. The automatic cycle also imports a
// `global.dat` that lies there anyway, and leaves none behind that is done. FileError.
enum class ImportaBalCorvane { Menu, Ciclo };
ResultadoGlobalDat ImportarBalCorvane(ImportaBalCorvane quien);
