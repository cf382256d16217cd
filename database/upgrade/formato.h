#pragma once
#include "database/schema/tables.h"

// Brings shop databases of older versions to the present layout. Each table is one transaction: what was cut
// off goes on at the next start, and rows, columns and tables that hold data stay.

// The shop database in use; at every start. Without a file it does nothing. FatalError when the file
// can't be upgraded.
void CambiarFormatoBase();

// The same for any file; DatabaseError when it can't be, NoTable when it is no shop's.
void ActualizarFormato(const QString& ruta);

// One table: made when it is missing, else it gets the columns that it lacks, with their first values.
void CompletarTabla(const Database& base, const ShopTable& tabla);
