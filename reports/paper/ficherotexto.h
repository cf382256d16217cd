#pragma once
#include "reports/query/consulta.h"

// The listed tickets with their totals and lines, in a new file of the export folder, whose path it tells.
// After a failure, which is thrown, there is no file. Events run meanwhile.
QString GenerarFicheroTexto(const ListaTiquets& lista);
