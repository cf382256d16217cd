#pragma once
#include <QDate>
#include <QStringList>

#include "auxiliary/start/estado.h"

// The shops of an installation in one zip a day, `backup_yymmdd.zip` in Auxiliar.CarpetaBackup. Wherever a
// run stops, the day's archive and each live file are the old ones or the new ones.

[[nodiscard]] bool PrepararCarpetaBackup();  // makes it, but none above it

QStringList CopiasDeTiendas();                    // the archives' names, oldest first
QList<int> TiendasDeCopia(const QString& copia);  // those with database and settings in it

// The folders beside the program that end in a number and hold a database and settings.
QStringList CarpetasDeTiendas();

struct ResultadoTienda {
    Salida salida = Salida::Hecho;
    QString motivo = {};  // for the user
};

// The shop may be in use meanwhile.
ResultadoTienda CopiarTienda(const QString& carpeta, QDate dia);

// Nothing changes unless database and settings are both good and nobody has the shop open. All of the
// restored shop waits to be sent to the scales.
ResultadoTienda RestaurarTienda(const QString& copia, int tienda);
