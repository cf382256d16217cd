/*
 * Deletes an article by code or by counter and PLU, and checks the result for each key, the key
 * afterwards and what is left in the tables. The cases share one stored article, so their order
 * counts.
 */
#include "tests/database/articles/articleshop.h"

using R = ResultadoBorrado;

TEST_F(ArticleShop, DeletingKeepsTheRowForTheScalesAndRemovesItsTexts) {
    GuardarArticulo(beef());
    everythingSent();
    shop.execute("insert into text15(codigo,text1) values(123,'a'),(124,'b')");
    shop.execute("insert into lintxt2040(codigo,txt_21) values(123,'a'),(124,'b')");

    const struct {
        int code, counter, plu;
        R result;
    } cases[] = {
        {0, 5, 0, R::NoHallado}, {0, 0, 7, R::SinMostrador}, {0, 5, 8, R::NoHallado},
        {99, 0, 0, R::NoExiste}, {0, 5, 7, R::Borrado},      {123, 0, 0, R::NoExiste},
    };
    // Case five fills in code 123 from counter 5 and PLU 7; case six finds it already deleted.
    for (const auto& [code, counter, plu, result] : cases) {
        RegArticulo key;
        key.codigo = code, key.codi_ident = counter, key.plu = plu;
        EXPECT_EQ(BorrarArticulo(key), result);
        EXPECT_EQ(key.codigo, result == R::Borrado ? 123 : code);
    }
    EXPECT_EQ(article("borrado,plu,euros"), "-1|7|12.5");
    EXPECT_EQ(waiting(), "plu plukd40 en el");
    EXPECT_EQ(content(shop, "select codigo from text15"), "124");
    EXPECT_EQ(content(shop, "select codigo from lintxt2040"), "124");
}
