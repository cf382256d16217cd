#pragma once
#include <QStringList>
#include <functional>

// What the converters of article files share.

enum class Convertido { SinFichero, Hecha, ConRechazos };

bool LineaVacia(const QString& linea);

// The number at the beginning of a field, to the nearest whole one.
int EnteroDe(const QString& campo);

// The field, if it holds nothing but a price. LineaErronea.
QString SoloPrecio(QString campo);
int CentimosDe(const QString& campo);  // the same for a price in the currency's smallest unit

// Writes `global.dat` anew with the records of each line. One for which `registros` throws LineaErronea is
// quoted in the log under the name of its file, and left out.
Convertido ConvertirAGlobalDat(const QString& nombre, const QStringList& lineas,
                               const std::function<QStringList(const QString&)>& registros);
