#pragma once
#include <QString>

// The fields of remote orders and of their answers. Places count from 1.

// Leading blanks, then digits; anything else gives 0.
int LeerNumeroRemoto(QStringView texto, int lugar, int ancho);
// Rounded, with zeros in front; a larger one keeps all its digits.
QString NumeroRemoto(double numero, int ancho);

// Prices travel in the currency's smallest unit.
constexpr int AnchoPrecioRemoto = 7;
double LeerPrecioRemoto(QStringView texto, int lugar);
QString PrecioRemoto(double precio);

// The price bands: "1" where there are any, then limit and price of each of the two.
struct TramoRemoto {
    double limite = -1, precio = -1;  // as they stand for an absent one
};
constexpr int AnchoTramoRemoto = 16;
TramoRemoto LeerTramoRemoto(QStringView texto, int lugar);
QString TextoTramoRemoto(const TramoRemoto& tramo);

// The texts, in the order of RegArticulo::des_plu. Each is followed by one character: the font, of those that
// have one.
constexpr int AnchoTextoRemoto = 25, TextosRemotos = 21, TextosRemotosConLetra = 10;
