#pragma once
#include <QStringList>

// `zip.exe` and `unzip` of the program folder, run through `rondvela`. Neither their words nor their exit
// status prove anything, so each file is compared with what the archive holds. Paths are absolute, entries
// such as "t05/tienda.cfg" lie below `carpeta`. All throw when they fail; events run meanwhile.

void Archivar(const QString& zip, const QString& carpeta, const QStringList& entradas);

// The path of the extracted file.
QString Extraer(const QString& zip, const QString& carpeta, const QString& entrada);

// The lines of the archive's listing, one an entry.
QStringList ListarArchivo(const QString& zip);
