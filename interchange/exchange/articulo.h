#pragma once
#include "database/articles/regarticulo.h"

// The article record of the exchange file. Its line comes in four forms, told apart by their length; exports
// write the long one.

// LineaErronea when a field is no number.
RegArticulo ArticuloDeLinea(const QString& linea);

// `accion`: '0' add or change, '2' the same without a key, '1' delete. LineaErronea when a value is too wide
// for its field.
QString LineaDeArticulo(const RegArticulo& articulo, QChar accion = u'0');

// For the converters: the short form, which leaves VAT type, tare and bar code as they are, and the line of
// one of an article's long texts.
QString LineaCortaDeArticulo(const RegArticulo& articulo, QChar accion);
QString LineaDeTextoLargo(int codigo, const QString& texto, int numero = 1);
