// What the article editor refuses, and what it does on a bad day.
#include <QDir>
#include <QTabWidget>

#include "database/articles/edicion.h"
#include "database/articles/listas.h"
#include "langqn/txt/articles.h"
#include "platform/files/textfile.h"
#include "tests/support/heldshop.h"
#include "tests/support/smalldisk.h"
#include "tests/ui/masterdata/articleeditor.h"

// The boxes filter while one types: of "wb12345678" the b is lost and the w becomes a capital. The
// name keeps "añ" until UsarOrbelBX is set; then "bñ" comes out as "BÑ", in the window that is
// already open.
TEST_F(ArticleEditor, BoxesTakeOnlyWhatTheirFieldsHold) {
    const struct {
        const char *box, *typed, *shown;
    } cases[] = {
        {"TxtEAN13(2)", "wb12345678", "W12345678"},
        {"Text8(0)", "añ", "añ"},
    };
    active<FrmArticulo2>();
    for (const auto& one : cases) {
        retype(editor().text(one.box), one.typed);
        EXPECT_EQ(editor().text(one.box).text(), one.shown);
    }
    Parametros.UsarOrbelBX = true;
    retype(editor().text("Text8", 0), "bñ");
    EXPECT_EQ(editor().text("Text8", 0).text(), "BÑ");
}

// Each round puts one thing right and goes on to the next refusal. The bare keys() calls rely on
// the focus: a refusal has to leave it in the box at fault, or the next digits land elsewhere.
TEST_F(ArticleEditor, ARefusalIsToldAndKeepsWhatWasTyped) {
    active<FrmArticulo2>();
    TextBox& price = editor().text("TxtEuros");
    keys("500\n\n7\n\n100000");
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::PrecioDemasiadoAlto));
    retype(price, "2");

    retype(editor().text("TxtCaducidad"), "2,5");
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::FaltaAlgunDato) + "Caducidad");
    EXPECT_EQ(focusName(), "TxtCaducidad");
    keys("4");
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::FaltaAlgunDato) + "IVA");
    EXPECT_EQ(focusName(), "TxtIVA");
    keys("0");

    retype(editor().combo("CmbPlu"), "12");
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::PluYaUtilizado));
    keys("8");

    // While the other program holds the shop, the store must fail without a trace: no row 500
    // exists afterwards, yet the form still has all that the next store needs.
    OtherProgram writer = holdShop(shop);
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::ArticuloEnUso));
    writer.stop();
    EXPECT_EQ(column("count(*)", 500), "0");

    store();
    EXPECT_EQ(column("plu||' '||euros||' '||caducidad", 500), "8 2 4");
    EXPECT_EQ(editor().text("TxtIVA").text(), "0");  // the next one begins with it
}

// An empty "missing" expects the store to go through, the others expect the old values to survive.
// The rows build on each other: article 12 keeps 12.5 through three refusals, then goes to 0 and
// to 0.5. Article 30 has a second name only: a new price passes, but touching the second name asks
// for the first.
TEST_F(ArticleEditor, NoStoredPriceAndNoNameIsLost) {
    shop.execute("update articulo set des_plu1='',des_plu2='ATUN' where codigo=30");
    const struct {
        const char *code, *box, *typed, *missing, *stored;
    } cases[] = {
        {"12", "TxtEuros", "\b", "Precio", "12.5LOMO"},
        {"12", "TxtEuros", ",", "Precio (Euros)", "12.5LOMO"},
        {"12", "TxtEuros", ",5\b", "Precio (Euros)", "12.5LOMO"},
        {"12", "TxtEuros", "0", "", "0LOMO"},
        {"12", "TxtEuros", ",5", "", "0.5LOMO"},
        {"15", "Text8(21)", "DE PUEBLO", "", "15.5PAN"},
        {"15", "Text8(0)", "\b", "Texto", "15.5PAN"},
        {"30", "TxtEuros", "9", "", "9"},
        {"30", "Text8(21)", "BONITO", "Texto", "9"},
    };
    active<FrmArticulo2>();
    const auto missing = [](const QString& name) {
        return name.isEmpty() ? name : LeerTextoIdioma(Txt::FaltaAlgunDato) + name;
    };
    for (const auto& one : cases) {
        find(one.code);
        retype(editor().get<QWidget>(one.box), one.typed);
        store();
        EXPECT_EQ(told(), missing(one.missing)) << one.code << one.box;
        EXPECT_EQ(column("euros||des_plu1", QString(one.code).toInt()), one.stored);
        editor().button("CmdLimpiar").press();
    }
    find("15");
    TextBox& price = editor().text("TxtEuros");
    price.setFocus();
    // Emptied from the front with Delete, which must end in the same refusal as Backspace in the
    // cases above.
    press(price, Qt::Key_Home);
    while (price.cursorPosition() < price.text().size()) press(price, Qt::Key_Delete);
    store();
    EXPECT_EQ(told(), missing("Precio"));
    EXPECT_EQ(column("euros", 15), "15.5");
    editor().button("CmdLimpiar").press();
    // The letter of the sale form has led to the name already, and Enter goes on from there.
    keys("500\n\n7\n\n\n\n\n2\nn\nQUESO");
    store();
    EXPECT_EQ(told(), missing("Texto"));
    EXPECT_EQ(focusName(), "Text8(0)");
    keys("QUESO");
    store();
    // The price was passed over with Enter, so a new article gets 0, where a stored one refuses an
    // emptied price.
    EXPECT_EQ(column("euros||des_plu1", 500), "0QUESO");
    // One that begins no entry leads there, too.
    keys("501\n\n8\n\n\n\n\n2\nuHUEVOS");
    store();
    EXPECT_EQ(column("codi_pes||des_plu1", 501), "UHUEVOS");
}

// The bands are in the wrong order (0.5 before 0.25) on a hidden tab, so the refusal has to show
// it. The '*' from fillShop still stands in tran_plu, which proves that nothing was written.
TEST_F(ArticleEditor, WrongBandsBringTheirTabToLight) {
    shop.execute("update articulo set usatramos=-1 where codigo=12");
    shop.execute("insert into tramos(codigo,tramo1,euros1,tramo2,euros2) values(12,0.5,2,0.25,1)");
    auto& tabs = active<FrmArticulo2>().get<QTabWidget>("SSTab1");
    find("12");
    EXPECT_FALSE(tabs.isTabVisible(1));
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::TramosDesordenados));
    EXPECT_EQ(tabs.currentIndex(), 1);
    EXPECT_EQ(column("tran_plu", 12), "*");

    retype(editor().text("TxtEtiqueta"), "17\t");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::TipoEtiquetaNoValido));
    keys("16");
    // 31 is more than the box takes and empties the price beside it, while 30 stands. The last
    // Enters then store the article, without store().
    retype(editor().text("TxtTramo", 1), "31");
    EXPECT_EQ(editor().text("TxtPrc", 1).text(), "");
    keys("30\n1.5\n\n");
    EXPECT_EQ(column("tramo2||' '||euros2", 12, "tramos"), "30 1.5");
    EXPECT_EQ(tabs.currentIndex(), 0);

    // Without its comma it is too heavy, but not yet meant.
    shop.execute("update tramos set tramo2=2.75 where codigo=12");
    find("12");
    TextBox& limit = editor().text("TxtTramo", 1);
    EXPECT_EQ(limit.text(), "2,75");
    // Behind the comma, so that Backspace makes 275 of 2,75. Unlike with the 31 above, the price
    // 1,5 must stay.
    limit.setCursorPosition(2);
    press(limit, Qt::Key_Backspace);
    EXPECT_EQ(limit.text() + ' ' + editor().text("TxtPrc", 1).text(), "275 1,5");
}

// The lines' window shows what the editor holds, not the table: its second opening gives NUEVA
// while the row still says VIEJA. The code is locked meanwhile, or the lines could end up under
// another article.
TEST_F(ArticleEditor, LinesAreHeldUntilTheirArticleIsStored) {
    shop.execute("insert into lintxt2040(codigo,plu,mostrador,txt_21) values(12,99,9,'VIEJA')");
    active<FrmArticulo2>();
    find("12");
    EXPECT_EQ(giveLine("NUEVA"), "VIEJA");
    EXPECT_EQ(giveLine("OTRA"), "NUEVA");
    EXPECT_FALSE(editor().combo("CmbCodigo").isEnabled());
    EXPECT_EQ(column("txt_21", 12, "lintxt2040"), "VIEJA");
    store();
    EXPECT_EQ(column("txt_21||plu||tran_txt2", 12, "lintxt2040"), "OTRA15");
    EXPECT_EQ(column("tran_tx1", 12), "");
    find("15");
    store();
    EXPECT_EQ(shop.value("select count(*) from lintxt2040"), Value(1));
}

TEST_F(ArticleEditor, UsersSeeAndStoreWhatTheyMay) {
    logIn({DerechoVerArticulos});
    active<FrmArticulo2>();
    find("12");
    EXPECT_TRUE(stored());
    EXPECT_FALSE(editor().button("CmdAceptar").isEnabled() || editor().button("CmdBorrar").isEnabled());
    press(editor().get<MemoBox>("RTB1", 0), Qt::Key_Return);
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::SinPermiso));
    closeWindows();

    // This user belongs to counter 2 and finds only article 30. Code 12 looks free, so the store
    // itself must notice that it is taken; the VAT is typed because its absence would be refused
    // as well.
    logIn({DerechoArticulos}, 2);
    active<FrmArticulo2>();
    EXPECT_EQ(editor().combo("CmbSeccion").count(), 1);
    EXPECT_EQ(editor().combo("CmbCodigo").count(), 1);
    find("12");
    EXPECT_FALSE(stored());
    retype(editor().text("TxtIVA"), "0");
    store();
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CodigoYaUtilizado));
    EXPECT_EQ(BorrarArticuloEditado(12), ResultadoBorrado::NoExiste);
    EXPECT_FALSE(GuardarTextosArticulo(12, {{TextoArticulo::Largo1, "x"}}));
    EXPECT_EQ(ListaArticulos(OrdenLista::Plu).size(), 1);
    EXPECT_EQ(column("tran_plu", 12), "*");
}

TEST_F(ArticleEditor, TheConcentratorLimitsThePlus) {
    Parametros.UsarKD40 = Parametros.UsarJ4J5 = true;
    const struct {
        int division, section, highest;
    } cases[] = {{0, 3, 998}, {1, 5, 598}, {1, 6, 499}, {2, 7, 398}, {2, 8, 499}};
    // Tests both sides of each limit: with division 1 and section 5, PLU 598 passes and 599
    // doesn't. The last row stays in force after the loop, so the 500 typed below is over its 499.
    for (const auto& one : cases) {
        Parametros.SeccionesJ4J5 = one.division;
        shop.execute("update seccion set secc_maqui=?", {one.section});
        EXPECT_TRUE(PluValidoConcentrador(1, one.highest) && !PluValidoConcentrador(1, one.highest + 1))
            << one.section;
    }
    active<FrmArticulo2>();
    keys("\t\t500\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::PluNoValidoEnConcentrador));
    EXPECT_EQ(focusName(), "CmbFam");
}

// Bases are built from left to right, so OnSmallDisk's constructor runs before WithArticles fills
// the shop.
class ArticleEditorOnFullDisk : public OnSmallDisk, public ArticleEditor {};

TEST_F(ArticleEditorOnFullDisk, TellsItAndKeepsTheForm) {
    active<FrmArticulo2>();
    keys("12\n\n7");
    disk.fill();
    store();
    EXPECT_NE(told(), "");
    EXPECT_EQ(column("euros", 12), "12.5");
    disk.makeRoom();
    store();
    EXPECT_EQ(column("euros", 12), "7");
}

// One version number goes into the price, the first band's price and the first line, so that rows
// from two different stores can't agree.
TEST_F(ArticleEditor, AKilledStoreLeavesAllOldOrAllNew) {
    const auto storeVersion = [](int version) {
        RegArticulo article{.codigo = 12,
                            .codi_ident = 1,
                            .plu = 15,
                            .precio = double(version),
                            .tramo1 = 1,
                            .tramo2 = -1,
                            .precio_tramo1 = double(version),
                            .precio_tramo2 = -1};
        GuardarArticuloEditado({article, RegArticulo(), QStringList{QString::number(version)}});
    };
    storeVersion(1);
    shop.close();
    for (int moment = 0; moment < 20; ++moment) {
        // Version 2 is stored before ready() is called; the kill is then aimed into the endless
        // loop after it, with a wait of 0 to 13300 microseconds in steps of 700.
        OtherProgram storing([&](auto ready) {
            storeVersion(2);
            ready();
            for (int version = 3;; ++version) storeVersion(version);
        });
        usleep(moment * 700);
        storing.stop();
        // The join counts 1 only if all three tables hold the same version; half a store would
        // give 0.
        EXPECT_EQ(Database::open(Rutas.RutaBaseDatos)
                      .value("select count(*) from articulo a join tramos t using(codigo) join lintxt2040 l "
                             "using(codigo) where a.euros=t.euros1 and a.euros=val(l.txt_21)"),
                  Value(1));
    }
}
