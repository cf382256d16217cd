#pragma once
#include <QString>

// For the boxes of the editors, before a key reaches them: True refuses the key. Backspace and "." are always
// allowed.
bool BloquearTecla(int tecla, int longitudMaxima, const QString& texto, bool soloNumeros, bool decimales);
