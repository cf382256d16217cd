#pragma once
#include "interchange/host/lista.h"

// The files that it looks for, in their order; the name of the settings may be empty.
QStringList FicherosZerbal();

// Imports the files that the Zerbal shop system has left, deletes those that are done and uploads their
// result logs; then it sends the articles where the settings say so. A file that was cut off waits ten
// minutes for its rest and then becomes `.err`. It never throws: the log tells each failure.
// Estado.ErrorComunicacion tells of the send, and stays set when it was.
BalanceImport ZB_ImportaFicheros();

// Whether the import has refused this file because of its content or its layout, and not because of a failure
// that may pass, and the file is still the same.
bool RechazadoPorImportacion(const QString& nombre);

// An empty file that is still young: its writer may have opened it and not yet written anything.
bool EsperaSusLineas(const QString& ruta);
