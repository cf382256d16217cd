#pragma once
#include <QDate>

#include "interchange/templates/resultado.h"

// Ticket lines for one customer's system, laid out by `etc/MiArchivo.fet`; an empty name is "vuna.txt". Those
// of a day, or without a day the pending ones. With `Continua` they are marked. Without a line the earlier
// file stays.
Exportacion ExportarFichero_VUNA(QString MiArchivo, QDate MiFecha, bool Continua);

Exportacion ExportarVunaPendientes();
