#pragma once
#include <QString>

// The file of an archived month, empty: the shop's tables of sales and its customers' names and addresses.
// It gets its name only when it is whole.
void CrearBaseHist(const QString& ruta, bool conVacuno = false);
