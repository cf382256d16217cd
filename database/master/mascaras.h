#pragma once
#include <QString>

// The masks of the bar codes that the scales print are rows of `gen_sam`: five for network work, then five
// for local work. A mask stands for the code without its check digit.
constexpr int NumeroMascaras = 10;

// Only the general masks are active on the scales.
inline constexpr const char *MascarasGenerales = "cbCod", *MascarasEan13 = "cb13", *MascarasEan8 = "cb8";

constexpr int LargoEan8 = 7, LargoEan13 = 12, LargoCode128 = 30;

enum class TipoBarras { Ean8 = 0, Ean13 = 1, Code128 = 2 };  // as the scales number them

// A general mask tells its type by its length.
inline TipoBarras TipoDeMascara(const QString& mascara) {
    if (mascara.isEmpty() || mascara.size() > LargoEan13) return TipoBarras::Code128;
    return mascara.size() > LargoEan8 ? TipoBarras::Ean13 : TipoBarras::Ean8;
}
