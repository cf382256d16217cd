#pragma once
#include "interchange/templates/resultado.h"

// Families, sellers and articles as three files with ";" between their fields, in the folder `imports`, which
// is made if need be. The first failure ends it.
Exportacion ExportarCSV(const OpcionesExportacion& opciones = {});
