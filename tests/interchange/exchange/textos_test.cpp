/*
 * Imports text lines for articles 123 and 124 and checks which columns they fill, how long texts
 * are joined and what becomes of the tran marks. The fixture stores article 123 first, because the
 * text lines refer to an article by its number. Within a test each import builds on the state left
 * by the one before, so the steps cannot be reordered.
 */
#include "tests/interchange/exchange/exchangeshop.h"

using R = ResultadoGlobalDat;

class ImportTexts : public ExchangeShop {
  protected:
    ImportTexts() { import({article(123)}); }

    // Each field is 25 wide, so after a head of seven characters left(57) keeps exactly two
    // fields: 7 + 2 * 25.
    static QString ten(const QString& head, const QString& name) {
        QString line = head;
        for (int i = 1; i <= 10; ++i) line += filled(' ' + name + QString::number(i), 25);
        return line;
    }
};

TEST_F(ImportTexts, TextLinesByTheLetter) {
    shop.execute("update articulo set tran_plu='*',tran_texto='*'");
    EXPECT_EQ(import({ten("M000123", "m"), ten("O000123", "o")}), R::Hecho);
    EXPECT_EQ(rows("select codigo,plu,mostrador,txt_21,txt_30,txt_31,txt_40,tran_txt2 from lintxt2040"),
              "123|123|1| m1| m10| o1| o10| ");
    EXPECT_EQ(rows("select tran_plu,tran_texto from articulo"), "|*");
    // The same M line again changes no text, so the mark has to survive this time.
    shop.execute("update articulo set tran_plu='*'");
    import({ten("M000123", "m")});
    EXPECT_EQ(rows("select tran_plu from articulo"), "*");
    import({ten("Z000123", "z"), ten("Y000123", "y").left(57)});
    EXPECT_EQ(rows("select des_plu2,des_plu0,des_plux,des_plu11,des_plu12,des_plu13,tran_plu,tran_texto from "
                   "articulo"),
              " z1| z9| z10| y1| y2|||");

    // The character in front of the second and third text is its letter type: 3 is kept, while x
    // is no digit and is stored as 0.
    const QString lettered =
        "=010124 " + filled("UNO", 25) + "3" + filled("DOS", 25) + "x" + filled("TRES", 25);
    // Two articles now share PLU 124, and the texts must reach the one that is not deleted.
    shop.execute("insert into articulo(rowid,codigo,secc_maqui,plu,borrado) values(0,1,1,124,-1)");
    shop.execute("update articulo set plu=124 where codigo=123");
    import({lettered, "=010046 "});
    EXPECT_EQ(
        rows("select des_plu1,des_plu2,tip_let2,des_plu3,tip_let3,des_plu4 from articulo where borrado=0"),
        "UNO|DOS|3|TRES|0|");
    EXPECT_EQ(refused(), QStringList("=010046 "));
    EXPECT_EQ(shown.last(), "NOK -->(No COD.) + TXT=. 010046 ");
}

TEST_F(ImportTexts, LongTextsOfOneArticleStayTogether) {
    import({article(124)});
    Marcas.ModoUpper = true;
    import({"Z000123 Harina, ", "Y000123agua ", "O000123  y sal", "Y000124otro", "O000124 pan"});
    EXPECT_EQ(rows("select codigo,text1,tran_txt15 from text15"),
              "123|Harina, agua  y sal|  / 124|otro pan| ");
    shop.execute("update articulo set tran_plu='*'");
    import({"O000123 nuevo"});
    EXPECT_EQ(rows("select tran_plu from articulo"), " / *");
    EXPECT_EQ(rows("select text1 from text15 where codigo=123"), "nuevo");
    import({"Z000123" + filled("CONTIENE:", 13) + "HARI", "Y000123" + filled("NA", 17), "O000123SAL"});
    EXPECT_EQ(rows("select text1 from text15 where codigo=123"), "CONTIENE:    HARINA SAL");
}

TEST_F(ImportTexts, TheTwoLongTexts) {
    import({"T0001231 Harina ", "T0001232agua"});
    EXPECT_EQ(rows("select codigo,plu,mostrador,text1,text2,tran_txt15 from text15"),
              "123|123|1|Harina|agua|");
    EXPECT_EQ(told(), "OK -->  + Texto: Harina / OK -->  + Texto: agua");
}
