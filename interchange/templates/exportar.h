#pragma once
#include <QDate>

#include "interchange/templates/resultado.h"

// Runs a template, `etc/MiArchivo.fet`. Both throw nothing and ask nobody: see the result.

// One day of the shop, null for today; every day when `Parametros.ExportSoloDiario` is off. With `Continua`
// the ticket templates take what is pending, and mark it.
Exportacion ExportarFichero(const QString& MiArchivo, QDate MiFecha = {}, bool Continua = false,
                            const OpcionesExportacion& opciones = {});

// A range of days, of the database that `ht.txt` names or else of the shop. Not for the hourly totals.
Exportacion ExportarFicheroHIS(const QString& MiArchivo, QDate desde, QDate hasta,
                               const OpcionesExportacion& opciones = {});
