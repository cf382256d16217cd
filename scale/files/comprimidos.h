#pragma once
#include <QString>

// The first entry of a RAR archive: 0 extracts it into the folder (empty: the work folder), 1 tests it. 0
// when it went well, 1010 for a damaged archive, another number for other failures.
int DescomprimirRar(int operacion, const QString& archivo, const QString& clave, const QString& destino);
