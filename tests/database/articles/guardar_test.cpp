/*
 * Stores articles through GuardarArticulo, and in places AltaArticuloMod, and checks the result,
 * the row in articulo and the targets still waiting for it. Most tests start by storing beef(),
 * which has code 123, counter 5, PLU 7 and price 12.5, and some call everythingSent() so that
 * waiting() then shows just what the next save asked for. Refusals land in rechazos and price
 * changes in log; both outlive a deleted article, so a loop has to clear or count them.
 */
#include "database/articles/columns.h"
#include "tests/database/articles/articleshop.h"
#include "tests/support/otherprogram.h"

using R = ResultadoArticulo;

class SaveArticle : public ArticleShop {};

TEST_F(SaveArticle, EveryMemberIsReadAsItWasStored) {
    RegArticulo stored = beef();
    int number = 1;
    // The values run 3, 4 up to 8, then 1, 2 and round again, so neighbouring columns differ and
    // none is zero; two columns read in the wrong order would show.
    for (const ArticleColumn& column : articleColumns()) column.fill(stored, ++number % 8 + 1);
    stored.por_unidades = true;
    stored.precio_tramo1 = 11, stored.tramo1 = 2, stored.precio_tramo2 = 10, stored.tramo2 = 4;
    ASSERT_EQ(GuardarArticulo(stored), R::Nuevo);

    RegArticulo read;
    read.codigo = 123;
    ASSERT_TRUE(LeerArticulo(read));
    for (const ArticleColumn& column : articleColumns())
        EXPECT_EQ(column.of(read).text(), column.of(stored).text()) << column.name.toStdString();
    EXPECT_EQ(read.plu, 7);
    EXPECT_EQ(read.precio, 12.5);
    EXPECT_TRUE(read.por_unidades);
    EXPECT_EQ(read.precio_tramo2, 10);
    EXPECT_EQ(read.tramo2, 4);
    everythingSent();
    EXPECT_EQ(GuardarArticulo(read), R::Igual);
    EXPECT_EQ(waiting(), "");
}

TEST_F(SaveArticle, ANewArticleWaitsForEveryTarget) {
    ASSERT_EQ(GuardarArticulo(beef()), R::Nuevo);
    EXPECT_EQ(article("codi_ident,secc_maqui,plu,euros,precio,codi_pes,art_cbtipo,usatramos,borrado"),
              "5|3|7|12.5|1|W|0|0|0");
    EXPECT_EQ(waiting(), "plu plukd40 texto textokd40 tx1 tx1kd40 cb cbkd40 en el textoel time");
    // prc3 is the time of the save written as a number; a difference of 1 allows the minute to
    // turn between the save and this line.
    const double now = QDateTime::currentDateTime().toString("yyMMddHHmm").toLongLong();
    EXPECT_NEAR(shop.value("select prc3 from articulo").number(), now, 1);

    // Without the euro the price goes into precio and euros gets 1, the reverse of the row above.
    // PLU 0 keeps the second article from clashing with PLU 7 of the first.
    Parametros.MonedaEuro = false;
    RegArticulo other = beef();
    other.codigo = 124, other.plu = 0;
    ASSERT_EQ(GuardarArticulo(other), R::Nuevo);
    EXPECT_EQ(article("euros,precio", 124), "1|12.5");
}

TEST_F(SaveArticle, AChangeIsSentAndAnEqualArticleIsNot) {
    const QString everything = "plu plukd40 texto textokd40 tx1 tx1kd40 cb en el time";
    const struct {
        const char* what;
        void (*change)(RegArticulo&);
        R result;
        bool sent;
    } cases[] = {
        {"nothing", [](RegArticulo&) {}, R::Igual, false},
        {"price", [](RegArticulo& a) { a.precio = 13; }, R::Cambiado, true},
        {"a further price", [](RegArticulo& a) { a.tar[4] = 1; }, R::Cambiado, true},
        {"line 7", [](RegArticulo& a) { a.des_plu[6] = "Origen"; }, R::Cambiado, true},
        {"a blank in the name", [](RegArticulo& a) { a.des_plu[0] = "TERNERA  "; }, R::Cambiado, true},
        {"a font", [](RegArticulo& a) { a.tip_let[9] = 2; }, R::Cambiado, true},
        {"key", [](RegArticulo& a) { a.onkey = true; }, R::Cambiado, true},
        {"sale form", [](RegArticulo& a) { a.por_unidades = true; }, R::Cambiado, true},
        {"picture", [](RegArticulo& a) { a.imagen = "a.jpg"; }, R::Cambiado, true},
        {"both systems", [](RegArticulo& a) { a.balenv = true; }, R::Cambiado, true},
        {"position", [](RegArticulo& a) { a.posicion = 3; }, R::Igual, false},
        {"label", [](RegArticulo& a) { a.label1 = " L "; }, R::Igual, false},
        {"counter", [](RegArticulo& a) { a.codi_ident = 8; }, R::Igual, false},
        {"other PLU", [](RegArticulo& a) { a.plu = 8; }, R::OtroPlu, false},
    };
    for (const auto& [what, change, result, sent] : cases) {
        SCOPED_TRACE(what);
        shop.execute("delete from articulo");
        ASSERT_EQ(GuardarArticulo(beef()), R::Nuevo);
        everythingSent();
        RegArticulo changed = beef();
        change(changed);
        EXPECT_EQ(GuardarArticulo(changed), result);
        EXPECT_EQ(waiting(), sent ? everything : QString());
    }
    // One line for the whole loop: the price case, 12.5 to 13, logs a change, and the further
    // price in tar[4] doesn't.
    EXPECT_EQ(priceChanges(), 1);
    // The last case was refused, so the row still equals beef(); the second argument makes the
    // save count as a change and sends the article anyway.
    EXPECT_EQ(GuardarArticulo(beef(), true), R::Cambiado);
    EXPECT_EQ(waiting(), everything);
    EXPECT_EQ(article("label1,balenv,codi_ident"), "|0|5");
}

TEST_F(SaveArticle, ARefusedArticleLeavesOnlyItsReason) {
    ASSERT_EQ(GuardarArticulo(beef()), R::Nuevo);
    const struct {
        void (*change)(RegArticulo&);
        R result;
        const char* reason;
    } cases[] = {
        {[](RegArticulo& a) { a.codigo = 0; }, R::SinCodigo, "0|12.5|Falta código de Artículo"},
        {[](RegArticulo& a) { a.codigo = 9; }, R::PluOcupado, "9|12.5|PLU ya utilizado en la sección"},
        {[](RegArticulo& a) { a.plu = 9; }, R::OtroPlu, "123|12.5|No se permite cambiar el PLU"},
        {[](RegArticulo& a) { a.codigo = 9, a.codi_ident = 6; }, R::MostradorDesconocido,
         "9|12.5|No existe el mostrador"},
        {[](RegArticulo& a) { a.precio_tramo1 = 2, a.tramo1 = -1; }, R::TramosIncompletos,
         "123|12.5|Tramos de precio incompletos"},
    };
    // Code 9 with counter 5 and PLU 7 meets article 123 there, while with counter 6 it is the
    // counter itself that is missing.
    for (const auto& [change, result, reason] : cases) {
        RegArticulo refused = beef();
        change(refused);
        EXPECT_EQ(GuardarArticulo(refused), result);
        EXPECT_EQ(refusals(), reason);
        shop.execute("delete from rechazos");
    }
    EXPECT_EQ(content(shop, "select codigo,plu from articulo"), "123|7");

    // A deleted article's PLU is free, and so is one of another section.
    shop.execute("update articulo set borrado=-1");
    RegArticulo heir = beef();
    heir.codigo = 124;
    EXPECT_EQ(GuardarArticulo(heir), R::Nuevo);
}

TEST_F(SaveArticle, TheTareForPackingFollowsOnlyANewTare) {
    RegArticulo given = beef();
    given.tara = given.ning_fichero = 5;
    ASSERT_EQ(GuardarArticulo(given), R::Nuevo);
    for (const bool byFile : {false, true}) {
        const auto store = [&] { return byFile ? AltaArticuloMod(given) : GuardarArticulo(given, true); };
        // 30 plays a packing tare set apart from the tare. In the first pass the new price leaves
        // 5 and 30; then tare 6 overwrites both, and the second pass starts from 6 and 30.
        shop.execute("update articulo set tara_envasado=30");
        ++given.precio;
        store();
        EXPECT_EQ(article("tara,tara_envasado"), u"%1|30"_qs.arg(given.tara));
        ++given.tara;
        store();
        EXPECT_EQ(article("tara-tara_envasado"), "0");
    }
}

TEST_F(SaveArticle, APriceChangeLeavesALineForTheTotalsFile) {
    GuardarArticulo(beef());
    RegArticulo dearer = beef();
    dearer.precio = 13.05;
    GuardarArticulo(dearer);
    const QString line = shop.value("select texto from log").text();
    EXPECT_EQ(line.first(10), "LOG " + QDate::currentDate().toString("ddMMyy"));
    // Characters 13 to 16 are left out of the comparison. The price is in hundredths, 13.05 as
    // 0001305, and the name has lost the blanks that des_plu1 keeps.
    EXPECT_EQ(line.mid(10, 3) + line.mid(17), ",0,,0,000123,000,005,0001305,TERNERA,03");
    EXPECT_EQ(content(shop, "select precio,tipo_ven,des_plu1,comentario from log"),
              "13.05|W| TERNERA |Cambios de Precio");
}

TEST_F(SaveArticle, AnArticleForBothSystemsSendsItsCounterToTheOtherOne) {
    shop.execute("update seccion set tran_sec='*',tran_seckd40='*'");
    shop.execute(
        "insert into seccion(codi_ident,secc_maqui,enviardatos,multiple,tran_sec,tran_seckd40) "
        "values(6,3,'KD40',0,'*','*'),(7,3,'TODOS',0,'*','*'),(8,4,'GA',0,'*','*')");
    RegArticulo both = beef();
    both.balenv = true;
    GuardarArticulo(both);
    EXPECT_EQ(content(shop, "select codi_ident,multiple,tran_sec,tran_seckd40 from seccion"),
              "5|1|*| / 6|1||* / 7|0|*|* / 8|0|*|*");
}

TEST_F(SaveArticle, AShopKeptByAnotherProgramIsTold) {
    GuardarArticulo(beef());
    const QString path = Rutas.RutaBaseDatos;
    shop.close();
    OtherProgram keeper([&](auto ready) {
        const Database theirs = Database::open(path);
        const Transaction writing(theirs);
        // Called once the transaction has begun, so that the saves below meet a shop that is being
        // written.
        ready();
        pause();
    });
    shop = Database::open(path);
    shop.setWait(20);
    EXPECT_EQ(GuardarArticulo(beef(), true), R::Bloqueado);
    RegArticulo key = beef();
    EXPECT_EQ(BorrarArticulo(key), ResultadoBorrado::Bloqueado);
    EXPECT_EQ(CambiarPrecioArticulo(key, true), ResultadoPrecio::Bloqueado);
}

TEST_F(SaveArticle, AnArticleIsFoundByAnyKeyWithinTheUsersCounter) {
    GuardarArticulo(beef());
    RegArticulo found;
    // An empty key finds nothing. Counter 5 with PLU 7 does, and the read then fills in the code;
    // bands that aren't there come back as -1.
    EXPECT_FALSE(LeerArticulo(found));
    found.codi_ident = 5, found.plu = 7;
    EXPECT_TRUE(LeerArticulo(found));
    EXPECT_EQ(found.codigo, 123);
    EXPECT_EQ(found.tramo1, -1);
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 3;
    // A user of counter 3 doesn't get an article of counter 5, and the failed read leaves the code
    // as it was.
    EXPECT_FALSE(LeerArticulo(found));
    EXPECT_EQ(found.codigo, 123);
}

TEST_F(SaveArticle, OneWithoutBandsIsSavedAsItWasRead) {
    RegArticulo read = beef();
    GuardarArticulo(read);
    ASSERT_TRUE(LeerArticulo(read));
    // Reading gave -1 for the missing bands; handed back, that must pass for no bands, neither a
    // change nor incomplete ones.
    EXPECT_EQ(GuardarArticulo(read), R::Igual);
}

TEST_F(SaveArticle, AVatTypeInPlaceOfNoneIsSent) {
    RegArticulo article = beef();
    article.tipo_iva = 2;
    const std::function<R()> saves[] = {[&] { return GuardarArticulo(article); },
                                        [&] { return AltaArticuloMod(article); }};
    for (const auto& save : saves) {
        save();
        // A null VAT type has to differ from 2. If the comparison took them as equal, the mark
        // would stay '*' and the new type would not be sent.
        shop.execute("update articulo set tipo_iva=null,tran_plu='*'");
        EXPECT_EQ(save(), R::Cambiado);
        EXPECT_EQ(content(shop, "select tipo_iva,tran_plu from articulo"), "2|");
    }
}
