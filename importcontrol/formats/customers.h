#pragma once
#include "platform/data/database.h"

// The lines of `clientes.dat`. `global.dat` has the same, behind two characters of its own.

void storeCustomer(const Database& shop, const QString& line);  // BadValue

// How long the last line must be at least not to have been cut off.
qsizetype wholeCustomer(const QStringList& lines);
