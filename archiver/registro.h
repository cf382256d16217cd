#pragma once
#include <QString>

// The log of one run, `registro.txt` beside the program.

void ReiniciarRegistro();
void RegistrarTabla(const QString& seleccion, qint64 filas);  // FileError

// Also to the error output, which is all that is left on a full disk. Never fails.
void RegistrarError(const QString& donde, const QString& causa);
