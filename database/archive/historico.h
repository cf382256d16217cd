#pragma once
#include <QDate>
#include <QString>

#include "core/state/estado.h"

// Old sales lie in the folder S beside their shop's database, in one file for each month: S/202603.mdb.

// Earlier sales come from a scale whose clock was reset. They stay in the shop.
inline const QDate PrimerDiaHistorico(2000, 1, 1);

QString CarpetaHistorico(const QString& baseTienda = Rutas.RutaBaseDatos);
QString FicheroDelMes(QDate dia, const QString& baseTienda = Rutas.RutaBaseDatos);  // it may not exist
QDate MesDelFichero(const QString& fichero);  // its first day; not valid for a name that is no month's
