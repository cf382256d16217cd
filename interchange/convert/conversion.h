#pragma once
#include <QStringList>
#include <functional>

#include "database/articles/regarticulo.h"

// What the converters of article files share.

enum class Convertido { SinFichero, Hecha, ConRechazos };

bool LineaVacia(const QString& linea);

// The number at the beginning of a field, to the nearest whole one.
int EnteroDe(const QString& campo);

// The price in a field that may hold nothing else. NaN if it is blank; so it is in the record then, and the
// import protects a stored price. LineaErronea.
double PrecioDe(const QString& campo);
double CentimosDe(const QString& campo);  // the same for a price in the currency's smallest unit

void PonerCaducidad(RegArticulo& articulo, const QString& dias);  // as long as its field allows

// Writes `global.dat` anew with the records of each line. One for which `registros` throws LineaErronea is
// quoted in the log under the name of its file, and left out.
Convertido ConvertirAGlobalDat(const QString& nombre, const QStringList& lineas,
                               const std::function<QStringList(const QString&)>& registros);
