#pragma once
#include <QString>

// Moves the lines of the Brandel chain's `artibal1` and `artibal2` to the end of `artibal` beside the
// program.
void Trae_Ficheros_Brandel(const QString& carpeta);
