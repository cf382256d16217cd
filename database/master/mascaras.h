#pragma once
#include <QString>

// The masks of the bar codes that the scales print are rows of `gen_sam`: five for network work, then five
// for local work. A mask stands for the code without its check digit.
constexpr int NumeroMascaras = 10;
constexpr int MascarasEnBalanza[] = {0, 1, 3, 5, 6, 8};  // the scales have no place for the others

// Only the general masks are active on the scales.
inline constexpr const char *MascarasGenerales = "cbCod", *MascarasEan13 = "cb13", *MascarasEan8 = "cb8";

constexpr int LargoEan8 = 7, LargoEan13 = 12, LargoCode128 = 30;

enum class TipoBarras { Ean8 = 0, Ean13 = 1, Code128 = 2 };  // as the scales number them

// What the scales get of a general mask. It tells its type by its length, and an EAN code has zeros in front.
struct FormatoBarras {
    TipoBarras tipo;
    const char* nombre;
    QString mascara;
};
inline FormatoBarras FormatoDeMascara(const QString& mascara) {
    if (mascara.isEmpty() || mascara.size() > LargoEan13) return {TipoBarras::Code128, "CODE128", mascara};
    if (mascara.size() > LargoEan8)
        return {TipoBarras::Ean13, "EAN13", mascara.rightJustified(LargoEan13, u'0')};
    return {TipoBarras::Ean8, "EAN8", mascara.rightJustified(LargoEan8, u'0')};
}
