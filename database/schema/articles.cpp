/*
 * Declares, as plain data, the tables for articles and for what belongs to them: price bands, long
 * texts, further text lines, nutrition cards and vitamins. Each entry gives a table's name, its
 * columns with type and sometimes a default, and last a short list of columns such as the
 * article's code. Bands and texts refer to an article by its code, vitamins to a nutrition card by
 * `card`. Queries elsewhere write these names in lower case, which SQLite treats as the same.
 */
#include "database/schema/columnwords.h"

// The list is built at the first call and lives until the program ends, so the reference may be
// kept. A range in a name stands for numbered columns: `DES_PLU{1..9}` gives `DES_PLU1` to
// `DES_PLU9`. Defaults are SQL text, hence `"0"` and `"''"`. A `posicion` of 0 means no place on
// the keys, and -1 in `onkey` is the value that `Layout::place` also writes. Deletion differs by
// table: a Boolean for articles and bands, a "*" in a text column for cards and vitamins, and no
// column at all for the two text tables, so `borrado=0` can't be used throughout.
const QList<ShopTable>& articleTables() {
    // clang-format off
    static const QList<ShopTable> tables = {
        // Articles; the code is the key.
        table("Articulo", {
            {"CODI_IDENT", Double},
            {"SECC_MAQUI", Double},
            {"CODI_SUB", Double},
            {"CODI_FAM", Double},
            {"PLU", Double},
            {"CODIGO", Double},
            {"CODI_PES", Text(1)},  // "W" by weight, anything else by unit
            {"TIPO_IVA", Double},
            {"PRECIO", Double},
            {"USATRAMOS", Boolean},
            {"PRC100G", Boolean},
            {"EUROS", Double},
            {"PRC3", Double},  // time of the last change, yymmddhhmm
            {"ETQ", Double},
            {"PREF", Double},
            {"FCB", Double},  // waste, percent
            {"NING", Double},  // discount, percent
            {"CADUCIDAD", Double},
            {"TARA", Double},
            {"TIP_LET{1..9}", Double},
            {"TIP_LET0", Double},
            {"TIP_LETX", Double},
            {"DES_PLU{1..9}", Text(40)},  // the first is the name
            {"DES_PLU0", Text(40)},  // line 10
            {"DES_PLUX", Text(40)},  // line 11
            {"DES_PLU{11..20}", Text(40)},
            {"TRAN_PLU", Text(1)},
            {"TRAN_PLUKD40", Text(1)},
            {"TRAN_TEXTO", Text(1)},
            {"TRAN_TEXTOKD40", Text(1)},
            {"TRAN_TX1", Text(1)},  // lines 21 to 40, in linTxt2040
            {"TRAN_TX1KD40", Text(1)},
            {"ART_CB", Text(13)},
            {"ART_CB14", Text(14)},
            {"label2", Text(60)},
            {"label1", Text(60)},
            {"TRAN_CB", Text(1)},
            {"TRAN_CBKD40", Text(1)},
            {"BORRADO", Boolean},
            {"TRAN_EN", Text(1)},
            {"TRAN_EL", Text(1)},
            {"TRAN_EP", Text(60)},  // no flag: the import writes sixty blanks
            {"TRAN_TEXTOEL", Text(1)},
            {"GRUPO_CONSERV", Double},
            {"BALENV", Boolean},
            {"lMix", Boolean, "0"},
            {"Poid", Long, "0"},
            {"imagen", Text(250)},
            {"posicion", Long, "0"},
            {"tara_envasado", Double},
            {"tipo_ning", Integer},
            {"tar{1..10}", Double},
            {"onkey", Boolean, "-1"},
            {"lmixlabel", Boolean, "0"},  // no label
            {"nutri", Integer, "0"},
            {"art_cb8", Text(8)},
            {"art_cb128", Text(28)},
            {"art_cbtipo", Text(1)},  // which of the bar codes is active
            {"imagen2", Text(250)},  // advertising picture
        }, {"CODIGO", "PLU", "posicion", "TRAN_PLU"}),

        // Price bands of articles.
        table("Tramos", {
            {"Codigo", Double},
            {"Tramo1", Double},
            {"Precio1", Double},
            {"Euros1", Double},
            {"Tramo2", Double},
            {"Precio2", Double},
            {"Euros2", Double},
            {"tran_tramo", Text(1)},
            {"Borrado", Boolean},
        }, {"Codigo"}),

        // Two long texts of an article.
        table("Text15", {
            {"codigo", Long},
            {"plu", Long},
            {"mostrador", Long},
            {"text1", Memo},
            {"text2", Memo, "''"},
            {"tran_txt15", Text(1)},
        }, {"codigo"}),

        // Text lines 21 to 80 of an article.
        table("linTxt2040", {
            {"codigo", Long},
            {"plu", Long},
            {"mostrador", Long},
            {"txt_{21..40}", Text(80)},
            {"tran_txt2", Text(1)},
            {"txt_{41..80}", Text(80)},
        }, {"codigo"}),

        // Nutrition cards.
        table("nutrition", {
            {"card", Long},
            {"portion_weight", Double},
            {"energy_kj_100", Double},
            {"energy_kj_portion", Double},
            {"energy_kcal_100", Double},
            {"energy_kcal_portion", Double},
            {"fat_100", Double},
            {"fat_portion", Double},
            {"saturates_100", Double},
            {"saturates_portion", Double},
            {"mono_unsaturates_100", Double},
            {"mono_unsaturates_portion", Double},
            {"polyunsaturates_100", Double},
            {"polyunsaturates_portion", Double},
            {"carbohydrate_100", Double},
            {"carbohydrate_portion", Double},
            {"sugars_100", Double},
            {"sugars_portion", Double},
            {"polyols_100", Double},
            {"polyols_portion", Double},
            {"starch_100", Double},
            {"starch_portion", Double},
            {"fibre_100", Double},
            {"fibre_portion", Double},
            {"protein_100", Double},
            {"protein_portion", Double},
            {"salt_100", Double},
            {"salt_portion", Double},
            {"tran_nutri", Text(1).notEmpty()},
            {"borrado", Text(1).notEmpty()},  // "*": deleted
            {"cadena", Text(200).notEmpty()},  // the card as it came in the exchange file
        }, {"card"}),

        // Vitamins of the nutrition cards.
        table("vitamins", {
            {"card", Long},
            {"identifier", Long},
            {"type", Text(1).notEmpty()},
            {"name", Text(50).notEmpty()},
            {"units", Text(2).notEmpty()},
            {"daily_ref", Double},
            {"per100", Double},
            {"perportion", Double},
            {"tran_vita", Text(1).notEmpty()},
            {"borrado", Text(1).notEmpty()},  // "*": deleted
            {"cadena", Text(100).notEmpty()},
        }, {"card"}),
    };
    // clang-format on
    return tables;
}
