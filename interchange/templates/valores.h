#pragma once
#include "platform/data/value.h"

// One value in a column of an export, by the settings `Parametros.Export...`.

// A number is rounded and filled with zeros, and loses its left digits when it is too wide. A text stands at
// the left and is cut at the right.
QString FormatearValorCampo(const Value& valor, int ancho, bool numerico);
bool CabeEnCampo(double numero, int ancho);  // False: it loses a digit or, against the settings, its minus

// A text stands at the right, and a number never has a sign.
QString FormatearValorDerecha(const Value& valor, int ancho, bool numerico);

QString FormatearFechaExport(const QString& fecha);  // from "dd/mm/yy"
QString FormatearFechaExport(const QString& fecha, int formato);
QString FormatearHoraExport(const QString& hora);  // from "hh:mm" or "hh:mm:ss"
QString FormatearHoraExport(const QString& hora, int formato);

// "12,5" with at least `nDec` decimals in `laLo` characters: "0012,50". Too long, it is cut at the right.
QString formatic(QString valor, int nDec, int laLo);
