/*
 * Gives, takes away and moves the keys of articles in `teclas`. A row counts either for one scale
 * (`numero_eqp`) or for a counter (`codi_ident`, with `numero_eqp` 0 or null), and the conditions
 * keep the two apart. Assigning and removing answer with a KeyResult, which keyRefusal() turns
 * into words. moveKeys() acts when an article's counter has changed, and gives up what another
 * article already holds there.
 */
#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/articles.h"

namespace {

constexpr int descriptionWidth = 25, lastCounterInFlag = 99;

// With a scale the counter plays no part in the search. Without one a null `numero_eqp` counts as
// 0, so that the key of a single scale isn't taken for the counter's.
Recordset findKey(const RegTeclaImport& key, const Database& shop) {
    const QString live = "select * from teclas where codi_tec=? and tabla=? and borrado=0 and ";
    if (key.scale != 0) return shop.query(live + "numero_eqp=?", {key.key, key.table, key.scale});
    return shop.query(live + "codi_ident=? and ifnull(numero_eqp,0)=0", {key.key, key.table, key.counter});
}

}  // namespace

// The article comes by its code or by PLU and counter, not by both: code 7 with PLU 12 is
// ArticleNamedTwice, PLU 12 without a counter is BadlyNamed.
KeyResult AsignarTecla(const RegTeclaImport& key, const Database& shop) {
    if (key.code != 0 && (key.plu != 0 || key.articleCounter != 0)) return KeyResult::ArticleNamedTwice;
    if (key.code == 0 && (key.plu == 0 || key.articleCounter == 0)) return KeyResult::BadlyNamed;
    const auto code = key.code != 0 ? key.code : BuscarCodigoPorPlu(shop, key.articleCounter, key.plu);
    if (!code) return KeyResult::NoSuchArticle;
    Recordset article =
        shop.query("select secc_maqui,plu,des_plu1 from articulo where codigo=? and borrado=0", {*code});
    if (article.eof()) return KeyResult::NoSuchArticle;

    // A counter outside 0 to 99 leaves `tran_tecKD40` empty.
    const bool fits = key.counter >= 0 && key.counter <= lastCounterInFlag;
    Recordset row = findKey(key, shop);
    const bool isNew = row.eof();
    // The article that loses this key is read from the row, so this has to come before the row
    // gets its new code.
    if (!isNew && row["codigo"].whole() != *code) ReenviarConTeclas(shop, row["codigo"]);
    storeRow(row,
             {key.scale != 0 ? ColumnValue{"numero_eqp", key.scale} : ColumnValue{"codi_ident", key.counter},
              {"secc_maqui", article["secc_maqui"]},
              {"codigo", *code},
              {"plu", article["plu"]},
              {"desc_plu", article["des_plu1"].text().left(descriptionWidth)},
              {"secc_eqp", false},
              {"tabla", key.table},
              {"codi_tec", key.key},
              {"tran_tec", NoEnviado},
              {"tran_tecKD40", fits ? QString::number(key.counter) : ""},
              {"borrado", false},
              {"prog_tec", "VEKTA"}});
    return isNew ? KeyResult::Done : KeyResult::Changed;
}

// Takes only the counter's keys of the article; those of a single scale stay. The rows remain with
// `borrado` set and code 0, where findKey() no longer sees them.
KeyResult QuitarTeclas(const RegTeclaImport& key, const Database& shop) {
    if (key.scale != 0 && key.counter != 0) return KeyResult::BadlyNamed;
    if (key.code == 0 && key.plu != 0) return KeyResult::RemovalByPlu;
    const int taken = shop.execute(
        "update teclas set borrado=-1, tran_tec='', tran_tecKD40='', codigo=0"
        " where codigo=? and codi_ident=? and ifnull(numero_eqp,0)=0 and borrado=0",
        {key.code, key.counter});
    if (taken == 0) return KeyResult::NoSuchKey;
    ReenviarConTeclas(shop, key.code);
    return KeyResult::Done;
}

// Spares just the live counter row on this very key. For key 5 at counter 1, the article's key 6
// goes, and so do its keys on single scales.
void QuitarOtrasTeclas(const RegTeclaImport& key, const Database& shop) {
    const int taken = shop.execute(
        "delete from teclas where codigo=? and not (borrado=0 and codi_tec=? and tabla=? and codi_ident=?"
        " and ifnull(numero_eqp,0)=0)",
        {key.code, key.key, key.table, key.counter});
    if (taken > 0) ReenviarConTeclas(shop, key.code);
}

void moveKeys(const Database& shop, Recordset& row, const Value& counterBefore) {
    const Value code = row["codigo"], counter = row["codi_ident"];
    // Compared as numbers: from null to 0 is no move.
    if (counter.number() == counterBefore.number()) return;
    // `taken` holds the places of other articles at the new counter: their keys, and the positions
    // of live articles within their family.
    const QString ofCounter = " and ifnull(numero_eqp,0)=0 and borrado=0",
                  its = " where codigo=?1 and codi_ident=?3" + ofCounter,
                  taken = "(select tabla,codi_tec from teclas where codigo not in (0,?1) and codi_ident=?2" +
                          ofCounter +
                          " union select codi_fam,posicion from articulo where codigo<>?1 and codi_ident=?2"
                          " and posicion<>0 and borrado=0)";
    // Clashing keys go before the rest moves, or two articles would share one. If the article has
    // keys 5 and 6 and another holds 5 at the new counter, only 6 moves.
    shop.execute("delete from teclas" + its + " and (tabla,codi_tec) in " + taken,
                 {code, counter, counterBefore});
    shop.execute("update teclas set codi_ident=?2,secc_maqui=?2,tran_tecKD40=?2,tran_tec=''" + its,
                 {code, counter, counterBefore});
    if (shop.execute("update articulo set posicion=0 where codigo=?1 and borrado=0 and"
                     " (codi_fam,posicion) in " +
                         taken,
                     {code, counter}) > 0)
        EscribirTraza(u"El artículo %1 pierde su posición: en el mostrador %2 es de otro"_qs.arg(
            code.text(), counter.text()));
}

// An empty text means no refusal, and that includes NoSuchKey: taking away a key that isn't there
// is no fault. BadlyNamed comes from both assigning and removing, and the key number tells which.
QString keyRefusal(const RegTeclaImport& key, KeyResult result) {
    switch (result) {
        case KeyResult::NoSuchArticle:
            return "no existe el artículo";
        case KeyResult::BadlyNamed:
            return key.key > 0 ? "falta el código, o el PLU con su mostrador"
                               : "lleva balanza y también mostrador";
        case KeyResult::ArticleNamedTwice:
            return "lleva código y también PLU o mostrador";
        case KeyResult::RemovalByPlu:
            return "sólo se quita por código, no por PLU";
        default:
            return {};
    }
}
