/*
 * Changes the price or label of an article through CambiarPrecioArticulo, which finds it by
 * counter 5 and PLU 7. The cases run in order on one stored article: marks and log are cleared
 * before each, but price and label stay as the case before left them.
 */
#include "tests/database/articles/articleshop.h"

using R = ResultadoPrecio;

TEST_F(ArticleShop, ANewPriceIsSentAndLoggedWithItsUser) {
    GuardarArticulo(beef());
    UsuarioActual.Nombre = "ana";
    const struct {
        const char* what;
        double price;
        const char* label;
        bool write;
        const char* user;
        R result;
        const char *stored, *comment;
    } cases[] = {
        {"same", 12.5, "", true, "", R::Igual, "12.5|", ""},
        {"price", 12.34, "", true, "", R::Cambiado, "12.34|", "Cambios de Precio ana"},
        {"label", 12.34, "XL", true, "luis", R::Cambiado, "12.34|XL", "Cambios de Precio luis"},
        {"price not to be written", 11, "XL", false, "", R::Cambiado, "12.34|XL", "Cambios de Precio ana"},
    };
    for (const auto& [what, price, label, write, user, result, stored, comment] : cases) {
        SCOPED_TRACE(what);
        everythingSent();
        shop.execute("delete from log");
        RegArticulo change;
        change.codi_ident = 5, change.plu = 7;
        change.precio = price;
        change.label2 = label;
        // An empty user falls back on UsuarioActual.Nombre. With write false the stored price
        // stays 12.34, yet the 11 is logged and the targets are marked.
        EXPECT_EQ(CambiarPrecioArticulo(change, write, user), result);
        EXPECT_EQ(article("euros,label2"), stored);
        EXPECT_EQ(waiting(), result == R::Igual ? "" : "plu plukd40 tx1 tx1kd40 en el time");
        EXPECT_EQ(content(shop, "select comentario from log"), comment);
    }
    // This is the line of the last case: 11 in hundredths is 0001100.
    EXPECT_TRUE(shop.value("select texto from log").text().endsWith(",000123,000,005,0001100,TERNERA,03"));
    RegArticulo unknown;
    unknown.codigo = 9;
    EXPECT_EQ(CambiarPrecioArticulo(unknown, true), R::NoHallado);
}
