/*
 * Feeds AltaArticuloMod the articles that line() builds and checks how they merge with what the
 * shop holds. Values that a file leaves out must keep the stored ones, a change has to reach just
 * the targets it concerns, and the same line again must send nothing. The tests also look at the
 * rows around the article: families in fam_code, keys in teclas, reasons in rechazos and price
 * lines in log.
 */
#include "platform/files/textfile.h"
#include "tests/database/articles/articleshop.h"

using R = ResultadoArticulo;

class ImportArticle : public ArticleShop {
  protected:
    // As the lines of an exchange file give it.
    static RegArticulo line() {
        RegArticulo articulo = beef();
        articulo.des_plu[0] = "TERNERA";
        articulo.tip_let[0] = 2;
        articulo.onkey = true;
        articulo.tipo_iva = 1;
        articulo.grupo_conserv = 4;
        articulo.etq = 6;
        articulo.tara = 20;
        articulo.ning_fichero = 3;
        articulo.art_cb = "8412345678905";
        return articulo;
    }
};

TEST_F(ImportArticle, ANewArticleBringsItsFamily) {
    RegArticulo given = line();
    given.des_plu[0] = "TERNERA DE PRIMERA CATEGORIA";
    given.imagen = "000123.png";
    // The import stores counter 5 in secc_maqui too, where GuardarArticulo puts section 3.
    EXPECT_EQ(AltaArticuloMod(given), R::Nuevo);
    EXPECT_EQ(article("codi_ident,secc_maqui,euros,precio,codi_pes,codi_fam,ning,onkey,des_plu1,imagen"),
              "5|5|12.5|1|W|12|3|-1|TERNERA DE PRIMERA CATEGORIA|000123.png");
    EXPECT_EQ(waiting(), "plu plukd40 texto textokd40 tx1 tx1kd40 cb cbkd40 en el time");
    const QString families = "select codi_fam,codi_ident,txt_fam,posicion,visible,dpt5 from fam_code";
    EXPECT_EQ(content(shop, families), "12|0|FAM. 12|?|0|0");

    // With ModoUpper on and family 12 moved to counter 5, the new family 13 gets counter 5,
    // position 2 and its flags set. The second import finds it there and adds no row.
    Marcas.ModoUpper = true;
    shop.execute("update fam_code set codi_ident=5");
    given.codigo = 124, given.codi_fam = 13;
    AltaArticuloMod(given);
    AltaArticuloMod(given);
    EXPECT_EQ(content(shop, families), "12|5|FAM. 12|?|0|0 / 13|5|FAM. 13|2|-1|-1");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("-->Código:124 Familia:13 Mostrador:5\r\n"));
}

TEST_F(ImportArticle, AChangeIsSentToTheTargetsOfItsGroup) {
    // The groups differ in what they mark: data such as the price leave the texts alone, and the
    // thirteenth line adds tx1 to the texts.
    const QString data = "plu plukd40 en el time", texts = "texto textokd40 textoel time",
                  lines = "texto textokd40 tx1 tx1kd40 textoel time", codes = "cb cbkd40 time";
    const struct {
        const char* what;
        void (*change)(RegArticulo&);
        R result;
        QString waiting;
    } cases[] = {
        {"nothing", [](RegArticulo&) {}, R::Igual, ""},
        {"not in the file",
         [](RegArticulo& a) {
             // Zero, or 255 for etq, means that the file gives no value, so the stored one stays
             // and nothing is sent. The price is different: a 0 there is a new price, as a case
             // below shows.
             a.codi_fam = a.tipo_iva = a.tip_let[0] = a.tara = a.ning_fichero = 0, a.etq = 255;
         },
         R::Igual, ""},
        {"never taken from a file", [](RegArticulo& a) { a.plu = 8, a.codi_ident = 6, a.imagen = "b"; },
         R::Igual, ""},
        {"price", [](RegArticulo& a) { a.precio = 0; }, R::Cambiado, data},
        {"family", [](RegArticulo& a) { a.codi_fam = 13; }, R::Cambiado, data},
        {"discount", [](RegArticulo& a) { a.ning_fichero = 4; }, R::Cambiado, data},
        {"key", [](RegArticulo& a) { a.onkey = false; }, R::Cambiado, data},
        {"label", [](RegArticulo& a) { a.etq = 7; }, R::Cambiado, data},
        {"both systems", [](RegArticulo& a) { a.balenv = true; }, R::Cambiado, data},
        {"name", [](RegArticulo& a) { a.des_plu[0] = "TERNERA "; }, R::Cambiado,
         "plu plukd40 texto textokd40 en el textoel time"},
        {"font", [](RegArticulo& a) { a.tip_let[0] = 3; }, R::Cambiado, texts},
        {"line 13", [](RegArticulo& a) { a.des_plu[12] = "Origen"; }, R::Cambiado, lines},
        {"conservation group", [](RegArticulo& a) { a.grupo_conserv = 0; }, R::Cambiado, lines},
        {"bar code", [](RegArticulo& a) { a.art_cb = "8400000000000"; }, R::Cambiado, "plu " + codes},
        {"no bar code", [](RegArticulo& a) { a.art_cb = "0000000000000"; }, R::Cambiado, codes},
    };
    for (const auto& [what, change, result, sent] : cases) {
        SCOPED_TRACE(what);
        shop.execute("delete from articulo");
        ASSERT_EQ(AltaArticuloMod(line()), R::Nuevo);
        everythingSent();
        // These columns stay as they were in each case, even where the result is Cambiado. Of
        // art_cb the length is compared, since two cases give another code of 13 characters.
        const QString before = article("codi_ident,plu,tipo_iva,tara,grupo_conserv,length(art_cb),imagen");
        RegArticulo changed = line();
        change(changed);
        EXPECT_EQ(AltaArticuloMod(changed), result);
        EXPECT_EQ(waiting(), sent);
        EXPECT_EQ(article("codi_ident,plu,tipo_iva,tara,grupo_conserv,length(art_cb),imagen"), before);
    }
    // The log isn't cleared between the cases, so this one line shows that just the price case
    // wrote to it.
    EXPECT_EQ(content(shop, "select precio,plu,comentario from log"), "0|7|Cambios de Precio");
}

TEST_F(ImportArticle, ItsFirstBarCodeIsInUse) {
    RegArticulo given = line();
    given.art_cb = "20CCCCCIIIII8";  // the scales fill in the letters
    for (const auto& [stored, type] : {std::pair("art_cb='',art_cb8='',art_cbtipo='0'", "2"),
                                       {"art_cb='',art_cb8='8400215',art_cbtipo='5'", "2"},
                                       {"art_cb='',art_cb8='8400215',art_cbtipo='1'", "1"},
                                       {"art_cb='x',art_cb8='',art_cbtipo='0'", "0"}}) {
        AltaArticuloMod(given);
        EXPECT_EQ(article("art_cb"), given.art_cb);
        shop.execute(QString("update articulo set ") + stored);
        // Where art_cb was empty the import fills it and sets art_cbtipo to 2, unless type 1
        // stands with a code in art_cb8. Where art_cb held something, type 0 stays.
        AltaArticuloMod(given);
        EXPECT_EQ(article("art_cbtipo"), type) << stored;
    }
}

// The null clean-up leaves a blank in every text that an import didn't give.
TEST_F(ImportArticle, TheSameFileAgainSendsNothing) {
    RegArticulo given = line();
    given.des_plu[0] = QString("TERNERA DE PRIMERA").leftJustified(80);
    // Twelve zeros are no bar code, and neither is the stored blank, so the two must compare as
    // equal. The blanks that pad the name to 80 characters mustn't count as a change either.
    given.art_cb = "000000000000";
    AltaArticuloMod(given);
    shop.execute("update articulo set art_cb=' ',art_cb8=' ',art_cb128=' ',art_cbtipo=' '");
    everythingSent();
    EXPECT_EQ(AltaArticuloMod(given), R::Igual);
    EXPECT_EQ(waiting(), "");
}

TEST_F(ImportArticle, AnotherFamilyLeavesTheKeysOfTheOneBefore) {
    RegArticulo given = line();
    given.codi_fam = 3;
    AltaArticuloMod(given);
    // Article 123 leaves family 3, so its key in table 3 goes; its key in table 9 and that of
    // article 124 stay.
    shop.execute("insert into teclas(codigo,tabla) values(123,3),(123,9),(124,3)");
    given.codi_fam = 4;
    AltaArticuloMod(given);
    EXPECT_EQ(content(shop, "select codigo,tabla from teclas"), "123|9 / 124|3");
}

TEST_F(ImportArticle, ADeletedArticleIsNoLongerThere) {
    AltaArticuloMod(line());
    shop.execute("update articulo set borrado=-1");
    // The deleted row isn't revived: a second row is added, and the next import has to find that
    // one and not the first.
    EXPECT_EQ(AltaArticuloMod(line()), R::Nuevo);
    EXPECT_EQ(AltaArticuloMod(line()), R::Igual);
    EXPECT_EQ(article("borrado"), "-1 / 0");
}

TEST_F(ImportArticle, ARefusedLineLeavesItsReason) {
    RegArticulo given = line();
    given.codi_ident = 0;
    EXPECT_EQ(AltaArticuloMod(given), R::SinMostrador);
    // Counter and code are now both missing and the code is what gets reported, so it is checked
    // first.
    given.codigo = 0;
    given.por_unidades = true;
    EXPECT_EQ(AltaArticuloMod(given), R::SinCodigo);
    EXPECT_EQ(refusals(), "123|12.5|Falta número de Mostrador / 0|12.5|Falta código de Artículo");
    EXPECT_EQ(content(shop, "select codigo from rechazos where tipo_ven=-1"), "123");  // by weight
    // With LogArticulos off the third refusal leaves no row, and the count stays at 2.
    Parametros.LogArticulos = false;
    AltaArticuloMod(given);
    EXPECT_EQ(shop.value("select count(*) from rechazos").whole(), 2);
}
