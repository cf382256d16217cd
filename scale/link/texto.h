#pragma once
#include <QByteArray>
#include <QString>

#include "platform/data/value.h"

// Texts on their way to and from the scales. They pass unchanged, except under language 6000 (one Greek byte
// for each character) and in Linux mode (four characters for each one, outwards only).

QString ConvertirTextoBalanza(const QString& texto);     // every text that is written to a scale
Value AdaptarTextoCapturado(const QString& texto);       // every name that is read from one; may be null
QString DecodificarPaginaCodigos(const QString& texto);  // one Greek byte a character, to the letters

// The name of a VAT type that has none in the shop.
QString NombreDeIva(const QString& tipo, const QString& porcentaje);
