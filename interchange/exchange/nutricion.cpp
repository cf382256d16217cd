// Nutrition and vitamin cards, kept as the text that came.
#include "core/shop/tienda.h"
#include "interchange/exchange/procesador.h"

namespace {

// The card number stands at places 3 to 8; 0 or no number refuses the line. The second character
// decides: `0` stores the text from place 3 on, card number included, and anything else marks the
// card as deleted. Deleting a card that the shop doesn't have counts as done.
bool saveCard(LineaEntrada& linea, const QString& query, const char* flag) {
    const int card = numero(linea.texto, {3, 6});
    if (card == 0) return false;
    Recordset row = linea.tienda.query(query, {card});
    if (linea.texto[1] == u'0') {
        storeRow(row, {{"card", card}, {"cadena", texto(linea.texto, {3})}, {"borrado", " "}, {flag, " "}});
    } else {
        // A null `dato` keeps deletions out of the log window.
        linea.dato = QString();
        if (!row.eof()) storeRow(row, {{"borrado", "*"}, {flag, " "}});
    }
    return true;
}

bool saveNutrition(LineaEntrada& linea) {
    return saveCard(linea, "select * from nutrition where card=?", "tran_nutri");
}
bool saveVitamins(LineaEntrada& linea) {
    return saveCard(linea, "select * from vitamins where card=?", "tran_vita");
}

}  // namespace

// clang-format off
const Procesador ImportarGlobalDatNutricion{ListasGlobalDat::Nutricion, SinLetra, {
    {"", "  + Ficha Nutricional: ", "  + Ficha Nutricional: ", saveNutrition}}};
// One pass takes all lines, because saveCard itself tells additions from deletions.
const Procesador ImportarGlobalDatVitaminas{ListasGlobalDat::Vitaminas, SinLetra, {
    {"", "  + Vitaminas: ", "  + Vitaminas: ", saveVitamins}}};
// clang-format on
