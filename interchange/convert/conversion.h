#pragma once
#include <QStringList>
#include <functional>

#include "database/articles/regarticulo.h"

// What the converters of article files share.

enum class Convertido { SinFichero, Hecha, ConRechazos };

bool LineaVacia(const QString& linea);

// The number at the beginning of a field, to the nearest whole one.
int EnteroDe(const QString& campo);

// The field, if it holds nothing but a price; empty where it is blank. LineaErronea.
QString SoloPrecio(QString campo);
int CentimosDe(const QString& precio);  // of one in the currency's smallest unit
// The record of an article, without a price where none was given: the import protects a stored one.
QString ConPrecio(QString registro, const QString& precio);

void PonerCaducidad(RegArticulo& articulo, const QString& dias);  // as long as its field allows

// Writes `global.dat` anew with the records of each line. One for which `registros` throws LineaErronea is
// quoted in the log under the name of its file, and left out.
Convertido ConvertirAGlobalDat(const QString& nombre, const QStringList& lineas,
                               const std::function<QStringList(const QString&)>& registros);
