/*
 * Checks how the two price bands of an article get into its row in tramos, through GuardarArticulo
 * for the editor and AltaArticuloMod for a file. The steps build on each other, so their order
 * counts. Switching the bands off marks the row with borrado -1 and keeps it, and later bands are
 * written into that same row.
 */
#include "tests/database/articles/articleshop.h"

using R = ResultadoArticulo;

class PriceBands : public ArticleShop {
  protected:
    static RegArticulo with(double limit1, double price1, double limit2, double price2) {
        RegArticulo articulo = beef();
        articulo.tramo1 = limit1, articulo.precio_tramo1 = price1;
        articulo.tramo2 = limit2, articulo.precio_tramo2 = price2;
        return articulo;
    }
    QString bands() const {
        return content(shop, "select codigo,tramo1,euros1,precio1,tramo2,euros2,precio2,borrado from tramos");
    }
};

TEST_F(PriceBands, TheEditorSwitchesThemOnAndOff) {
    // A second band of -1, -1 means that there is none. Here it is stored as 0, 0, 0, while a new
    // article below gets -1, -1, 1.
    const struct {
        RegArticulo articulo;
        R result;
        const char *bands, *waiting;
    } steps[] = {
        {with(0, 0, 0, 0), R::Igual, "", ""},
        {with(2, 10, -1, -1), R::Cambiado, "123|2|10|1|0|0|0|0", "plu"},
        {with(2, 10, 5, 9), R::Cambiado, "123|2|10|1|5|9|1|0", "plu"},
        {with(2, 10, 5, 9), R::Igual, "123|2|10|1|5|9|1|0", ""},
        {with(3, 10, 5, 9), R::Cambiado, "123|3|10|1|5|9|1|0", "plu"},
        {with(3, 10, -1, -1), R::Cambiado, "123|3|10|1|0|0|0|0", "plu"},
        {with(0, 0, 0, 0), R::Cambiado, "123|3|10|1|0|0|0|-1", "plu"},
        {with(4, 8, 6, 7), R::Cambiado, "123|4|8|1|6|7|1|0", "plu"},
    };
    GuardarArticulo(beef());
    for (const auto& [articulo, result, stored, sent] : steps) {
        everythingSent();
        EXPECT_EQ(GuardarArticulo(articulo), result);
        EXPECT_EQ(bands(), stored);
        EXPECT_EQ(waiting(), sent);
        EXPECT_EQ(article("usatramos"), articulo.precio_tramo1 != 0 ? "-1" : "0");
    }
}

TEST_F(PriceBands, ANewArticleTakesOverTheRowOfItsCode) {
    EXPECT_EQ(GuardarArticulo(with(2, 10, -1, -1)), R::Nuevo);
    EXPECT_EQ(bands(), "123|2|10|1|-1|-1|1|0");
    shop.execute("update articulo set borrado=-1");
    Parametros.MonedaEuro = false;
    // The article was deleted but its row in tramos wasn't, so the new one with the same code
    // writes over it. Without the euro the prices go into precio1 and precio2, and the euros
    // columns get 1.
    EXPECT_EQ(GuardarArticulo(with(3, 9, 5, 8)), R::Nuevo);
    EXPECT_EQ(bands(), "123|3|1|9|5|1|8|0");
}

// The copy of a shop may bring articles without their bands.
TEST_F(PriceBands, AMissingRowIsMadeAnew) {
    GuardarArticulo(with(2, 10, 5, 9));
    shop.execute("delete from tramos");
    // The article itself is the same; the missing row alone makes it a change.
    EXPECT_EQ(GuardarArticulo(with(2, 10, 5, 9)), R::Cambiado);
    EXPECT_EQ(bands(), "123|2|10|1|5|9|1|0");
}

TEST_F(PriceBands, AFileSwitchesThemOffUnlessItGivesThem) {
    const struct {
        RegArticulo articulo;
        R result;
        const char* bands;
    } steps[] = {
        {with(5, 2.5, -1, -1), R::Nuevo, "123|5|2.5|1|-1|-1|-1|0"},
        {with(5, 2.5, -1, -1), R::Igual, "123|5|2.5|1|-1|-1|-1|0"},
        {with(5, 2.5, 9, 2), R::Cambiado, "123|5|2.5|1|9|2|1|0"},
        {with(-1, 2.5, -1, -1), R::TramosIncompletos, "123|5|2.5|1|9|2|1|0"},
        {with(-1, -1, 9, 2), R::TramosIncompletos, "123|5|2.5|1|9|2|1|0"},
        {with(0, 0, 0, 0), R::Cambiado, "123|5|2.5|1|9|2|1|-1"},
        {with(0, 0, 0, 0), R::Igual, "123|5|2.5|1|9|2|1|-1"},
        {with(1, 2, -1, -1), R::Cambiado, "123|1|2|1|-1|-1|-1|0"},
    };
    // A price without its limit, or a second band without the first, is refused and leaves the row
    // alone. Zeros switch the bands off but keep 5, 2.5, 9 and 2 in the row, and zeros again are
    // no change.
    for (const auto& [articulo, result, stored] : steps) {
        EXPECT_EQ(AltaArticuloMod(articulo), result);
        EXPECT_EQ(bands(), stored);
    }
}
