#pragma once
#include <QString>

// Keeps a line of the users file or the settings file from being read or edited at a glance. No secret: its
// own inverse, the same length, never a quote or a line break from digits.
QString CodificarTexto(const QString& texto);
inline QString DecodificarTexto(const QString& texto) { return CodificarTexto(texto); }
