#pragma once
#include <QString>

// Keeps a line of the users file or the settings file from being read or edited at a glance. This is no
// encryption: doing it twice gives the text back. The length stays the same, and digits never become a quote
// or a line break.
QString CodificarTexto(const QString& texto);
inline QString DecodificarTexto(const QString& texto) { return CodificarTexto(texto); }
