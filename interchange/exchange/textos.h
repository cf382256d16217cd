#pragma once
#include "interchange/exchange/globaldat.h"
#include "interchange/fields/campos.h"
#include "platform/data/database.h"

// Article text lines: the code and ten texts. The letter of the line tells which ten.
namespace CamposTexto {
constexpr Campo codigo{2, 6};
constexpr int Largo = 257, Textos = 10;
constexpr Campo de(int i) { return {8 + 25 * i, 25}; }
constexpr Campo largo{8};  // all ten as one text
constexpr const char* Z[Textos] = {"des_plu2", "des_plu3", "des_plu4", "des_plu5", "des_plu6",
                                   "des_plu7", "des_plu8", "des_plu9", "des_plu0", "des_plux"};
constexpr const char* Y[Textos] = {"des_plu11", "des_plu12", "des_plu13", "des_plu14", "des_plu15",
                                   "des_plu16", "des_plu17", "des_plu18", "des_plu19", "des_plu20"};
}  // namespace CamposTexto

// The texts of an article that come together with the file. The lines go on with those of the file.
void GuardarTextosAparte(Recordset& article, const FueraDeLinea& beside);
