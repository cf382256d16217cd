/*
 * Drives the article editor by keys and clicks, and then reads the result from its boxes and from
 * the tables of the test shop. A string for keys() is a path through the form: Enter goes on to
 * the next box, so two in a row leave a box as it is. The articles come from fillShop, where PLU
 * 12 belongs to article 15 and PLU 15 to article 12, so a search by code and one by PLU lead to
 * different articles. Answers to questions are put into person before the step that asks.
 */
#include "langqn/txt/articles.h"

#include <QDir>
#include <QTabWidget>

#include "database/articles/edicion.h"
#include "database/articles/listas.h"
#include "langqn/txt/editors.h"
#include "platform/files/textfile.h"
#include "tests/support/heldshop.h"
#include "tests/ui/masterdata/articleeditor.h"

TEST_F(ArticleEditor, AddsChangesAndDeletesByKeyboard) {
    active<FrmArticulo2>();
    // Box by box: code 500, the counter as it is, PLU 7, the first family (5), price, days, tare,
    // VAT, the form of sale as it is and two names; the last Enter presses the store button.
    keys("500\n\n7\n\n1.50\n3\n0.250\n2\n\nJAMON\nIBERICO\n\n");
    EXPECT_EQ(result(), "Dato Guardado");
    EXPECT_EQ(column("plu||'|'||codi_fam||'|'||euros||'|'||caducidad||'|'||tara||'|'||tipo_iva||'|'||des_"
                     "plu1||'|'||des_plu2||'|'||tran_plu",
                     500),
              "7|5|1.5|3|0.25|2|JAMON|IBERICO|");
    // Counts counter 1 only: 12, 15 and 500, of four articles in the shop.
    EXPECT_EQ(editor().label("Label14").text(), "Artículos: 3");
    EXPECT_EQ(editor().text("TxtIVA").text(), "2");
    EXPECT_EQ(editor().text("TxtEuros").text(), "");

    keys("12\n\n,75");
    EXPECT_TRUE(stored());
    alt(Qt::Key_M);
    EXPECT_EQ(column("euros", 12), "0.75");
    EXPECT_EQ(column("codi_fam", 12), "12345");

    placeMarker(path("hiper"));
    keys("15");
    alt(Qt::Key_B);
    EXPECT_FALSE(editor().combo("CmbPlu").isEnabled());
    // Deleting only marks the row with -1; the code box then lists 12, 30 and 500.
    EXPECT_EQ(column("borrado", 15), "-1");
    EXPECT_EQ(focusName(), "CmbCodigo");
    EXPECT_EQ(editor().combo("CmbCodigo").count(), 3);

    press(editor(), Qt::Key_Escape);
    EXPECT_FALSE(isLoaded<FrmArticulo2>());
    EXPECT_TRUE(hasMarker("40l.txt"));
    EXPECT_EQ(told(), "");
}

TEST_F(ArticleEditor, TabGoesThroughTheDailyFieldsAndEndsAtTheLongText) {
    active<FrmArticulo2>();
    QStringList order;
    // Goes once around the ring; the 60 ends the loop if the focus never comes back to the code.
    do {
        keys("\t");
        order.append(focusName());
    } while (focusName() != "CmbCodigo" && order.size() < 60);
    EXPECT_EQ(order.first(11).join(u' '),
              "CmbSeccion CmbPlu CmbFam TxtEuros TxtCaducidad TxtTara TxtIVA CmbPesado Text8(0) Text8(21) "
              "CmdAceptar");
    EXPECT_EQ(order.last(2).join(u' '), "RTB1(0) CmbCodigo") << qPrintable(order.join(u' '));
    retype(editor().text("TxtPreferente"), "15\n10\n");  // down its column
    EXPECT_EQ(focusName(), "cmbOnKey");
}

TEST_F(ArticleEditor, FindsByCounterAndPlu) {
    active<FrmArticulo2>();
    keys("\t\t0\n");
    EXPECT_FALSE(stored());
    retype(editor().combo("CmbPlu"), "12\n\n9");
    EXPECT_EQ(editor().combo("CmbCodigo").text(), "15");
    EXPECT_FALSE(editor().combo("CmbCodigo").isEnabled());
    retype(editor().combo("CmbPlu"), "12\n");
    EXPECT_EQ(editor().text("TxtEuros").text(), "9");

    // No code is left that would lead to the article from before.
    retype(editor().combo("CmbPlu"), "99\n\n1");
    EXPECT_FALSE(stored());
    EXPECT_EQ(editor().combo("CmbCodigo").text(), "");
    store();
    EXPECT_EQ(result(), LeerTextoIdioma(Txt::IndiqueCodigo));
    editor().button("CmdBorrar").press();
    // "90" is the price 9 and borrado 0 run together: the price typed under PLU 12 was stored on
    // the way, and the delete button did nothing without a code.
    EXPECT_EQ(column("euros||borrado", 15), "90");
}

TEST_F(ArticleEditor, ANewArticleTakesNothingFromThoseThatItsCodePasses) {
    shop.execute("update articulo set codi_pes=case codigo when 12 then 'U' else 'W' end,nutri=codigo");
    shop.execute("update articulo set tipo_iva=3,codi_fam=5 where codigo=15");
    active<FrmArticulo2>();
    keys("15\n");
    // Typing 126 passes 12, which exists and has 'U', so the box must be back at its first entry
    // once the 6 makes the code a new one.
    find("126");
    EXPECT_EQ(editor().combo("CmbPesado").currentIndex(), 0);
    keys("\n2\n44\n\n7,5\n\n\n\n\nJAMON");
    EXPECT_EQ(giveLine("DE BELLOTA"), "");
    click(editor().combo("CmbCodigo"));
    // The entry has begun by now, so passing 12 again must not load that article over JAMON. The
    // code goes 12, 127, 12, 128.
    keys("12");
    EXPECT_EQ(editor().text("Text8", 0).text(), "JAMON");
    keys("7\b8");
    store();
    EXPECT_EQ(result(), "Dato Guardado");
    const char* columns =
        "codi_ident||' '||plu||' '||codi_pes||' '||nutri||' '||tipo_iva||' '||codi_fam||' '||euros||des_plu1";
    // VAT 3 and family 5 carry over from article 15, whose code was confirmed with Enter, but its
    // nutri 15 doesn't; 12, merely passed, leaves nothing.
    EXPECT_EQ(column(columns, 128), "2 44 W 0 3 5 7.5JAMON");
    EXPECT_EQ(column("txt_21", 128, "lintxt2040"), "DE BELLOTA");

    // Also if the window is left behind the code.
    retype(editor().text("TxtEuros"), "9");
    // The price is typed before there is a code; Yes to the question on closing has to store it
    // under 129.
    find("129");
    person.answers = {Answer::Yes};
    editor().close();
    EXPECT_EQ(column("euros", 129), "9");
}

TEST_F(ArticleEditor, ANewArticleHasItsOwnLabelAndDaysAndALiveFamily) {
    shop.execute("update articulo set pref=60,label1='aves.xml' where codigo=12");
    shop.execute("insert into fam_code(codi_fam,txt_fam,posicion) values(9,'VIEJA',1525)");
    active<FrmArticulo2>();
    find("12");
    store();
    EXPECT_EQ(editor().combo("CmbFam").count(), 2);
    keys("500\n\n7\n\n1\n\n\n2");
    retype(editor().text("TxtPresel"), "12,5");
    store();
    // The two blanks enclose an empty label1: 500 takes neither the pref of 60 nor aves.xml from
    // article 12, which was stored just before.
    EXPECT_EQ(column("pref||' '||label1||' '||ning", 500), "0  12.5");
}

TEST_F(ArticleEditor, ATakenPluLeadsAwayFromNoNewArticle) {
    active<FrmArticulo2>();
    // In an empty form PLU 12 would lead to article 15; with a new code already typed it is a
    // clash, and 500 must stay.
    keys("500\n\n12\n");
    EXPECT_EQ(result() + editor().combo("CmbCodigo").text(), LeerTextoIdioma(Txt::PluYaUtilizado) + "500");
    EXPECT_FALSE(stored());
    keys("\n7\n\n\n0");
    store();
    // A row 500 that doesn't exist reads as an empty string, so "15.5" alone proves that the store
    // was refused and 15 kept its price.
    EXPECT_EQ(column("euros", 15) + column("euros", 500), "15.5");
}

TEST_F(ArticleEditor, AStoreWhosePluHasJustChangedTheArticleStoresNothing) {
    active<FrmArticulo2>();
    keys("\t\t12\n");
    // No Enter follows, so the PLU is taken up only on the way to the store button. The form goes
    // over to article 12 then, which nobody has looked at yet and which must not be stored.
    retype(editor().combo("CmbPlu"), "15");
    store();
    EXPECT_EQ(result(), LeerTextoIdioma(Txt::PrimeroLaClave));
    EXPECT_EQ(column("tran_plu", 12), "*");
}

TEST_F(ArticleEditor, AWrongNumberStopsNobodyWhoClearsIt) {
    active<FrmArticulo2>();
    keys("500\n\n7\n\n3\n2,5");
    click(editor().button("CmdLimpiar"));
    EXPECT_EQ(told() + focusName(), "CmbCodigo");
    // Nor does a letter lead on from one.
    type(editor().combo("CmbPesado"), "6n");
    EXPECT_NE(told(), "");
    // An n alone would lead on to the name, but the 6 before it makes the entry wrong and holds
    // the focus.
    EXPECT_EQ(focusName(), "CmbPesado");
}

TEST_F(ArticleEditor, EnterInTheEmptyCodeStaysAndAClickOnALockedKeyBeginsAnew) {
    active<FrmArticulo2>();
    keys("\n\n");
    EXPECT_EQ(focusName(), "CmbCodigo");
    for (const auto& [key, price] : {std::pair("CmbCodigo", ""), {"CmbSeccion", "7"}, {"CmbPlu", "8"}}) {
        // Both ways find article 15, but they lock different keys: the search by PLU locks the
        // code and the counter, the one by code locks the PLU.
        key == QString("CmbPlu") ? find("15") : retype(editor().combo("CmbPlu"), "12\n");
        EXPECT_TRUE(stored());
        if (*price) retype(editor().text("TxtEuros"), price);
        click(editor().combo(key));  // and yes, if it asks
        EXPECT_FALSE(stored()) << key;
        EXPECT_EQ(focusName() + editor().combo("CmbCodigo").text(), key);
    }
}

TEST_F(ArticleEditor, OneBoxChangesNoOtherForGood) {
    active<FrmArticulo2>();
    keys("500");
    editor().combo("CmbPesado").setCurrentIndex(1);
    // On and off again: the form of sale picked above must still be U afterwards, just as the
    // family must outlive the change of counter.
    for (int twice = 0; twice < 2; ++twice) click(editor().check("Chk100g"));
    editor().combo("CmbFam").setCurrentIndex(1);
    editor().combo("CmbSeccion").setText("2");
    retype(editor().text("TxtEAN13", 1), "1234567");
    retype(editor().text("TxtEAN13", 0), "841234567890");
    retype(editor().text("TxtIVA"), "0");
    store();
    EXPECT_EQ(column("codi_pes||' '||codi_fam||' '||art_cbtipo||label1", 500), "U 12345 1");
}

TEST_F(ArticleEditor, EachBoxChangesOnlyItsColumns) {
    // Awkward values on purpose, such as a price with three decimals and names with blanks around
    // them: a column that the form drops or rounds on its way back shows up as changed.
    RegArticulo full{.codigo = 7,
                     .codi_ident = 1,
                     .plu = 7,
                     .codi_sub = 3,
                     .codi_fam = 77,
                     .precio = 1.234,
                     .caducidad = 1000,
                     .pref = 5,
                     .tara = 0.125,
                     .por_unidades = true,
                     .grupo_conserv = 4,
                     .art_cb = "8412345678905",
                     .art_cb8 = "1234567",
                     .art_cb128 = "abc",
                     .art_cb14 = "14",
                     .art_cbtipo = "3",
                     .tramo1 = 0.5,
                     .tramo2 = 40,
                     .precio_tramo1 = 2,
                     .precio_tramo2 = 1.5,
                     .tipo_iva = 7,
                     .fcb = 9,
                     .ning = 2.5,
                     .lmix = true,
                     .poid = 99,
                     .lmixlabel = true,
                     .imagen = "a.png",
                     .imagen2 = "b.png",
                     .posicion = 40000,
                     .label1 = "big.xml",
                     .label2 = "small.xml",
                     .onkey = true,
                     .nutri = 8};
    full.des_plu.fill(" A line of more than 25 characters ");
    full.tip_let.fill(7);
    full.tar.fill(1.125);
    ASSERT_EQ(GuardarArticulo(full), ResultadoArticulo::Nuevo);
    QImage(4, 4, QImage::Format_RGB32).save(path("new.png"));
    person.texts = {path("new.png"), ""};

    // Without keys it is clicked.
    const struct {
        // "columns" lists what may change, in alphabetical order. The first row types nothing and
        // so checks that a plain store changes no column; a tare also moves tara_envasado, and the
        // long bar code its type.
        const char *control, *keys, *columns;
    } cases[] = {
        {"TextUM", "", ""},
        {"Text8(0)", "NUEVO", "des_plu1"},
        {"Text8(21)", "OTRO", "des_plu2"},
        {"TxtEuros", "3", "euros"},
        {"TxtCaducidad", "4", "caducidad"},
        {"TxtTara", "0.5", "tara tara_envasado"},
        {"TxtIVA", "1", "tipo_iva"},
        {"TxtPreferente", "6", "pref"},
        {"TxtPresel", "10", "ning"},
        {"TxtOrden", "2", "posicion"},
        {"TxtNutri", "3", "nutri"},
        {"TxtEAN13(0)", "1", "art_cb art_cbtipo"},
        {"TxtEAN13(1)", "2", "art_cb8"},
        {"TxtEAN13(2)", "3", "art_cb128"},
        {"Option3", nullptr, "art_cbtipo"},
        {"ChkLabel", nullptr, "lmixlabel"},
        {"cmbOnKey", "N", "onkey"},
        {"CmbFam", "5", "codi_fam"},
        {"picture1", nullptr, "imagen"},
        {"picture2", nullptr, "imagen2"},
    };
    active<FrmArticulo2>();
    const auto changes = [&](const char* control, const char* typed) {
        // Read anew for each box, since earlier changes stay in the article and the updates
        // between two calls must not count.
        const auto before = rows(7);
        find("7");
        QWidget& box = editor().get<QWidget>(control);
        typed ? retype(box, typed) : click(box);
        store();
        EXPECT_EQ(result(), "Dato Modificado") << control;
        return changedSince(before, 7);
    };
    for (const auto& one : cases) EXPECT_EQ(changes(one.control, one.keys), one.columns) << one.control;
    EXPECT_EQ(column("imagen||'|'||imagen2", 7), "new.png|");
    shop.execute("update tramos set tramo2=20");
    shop.execute("update articulo set label1='0'");  // it takes a label from the scales
    EXPECT_EQ(changes("CmbPesado", "P"), "codi_pes");
    EXPECT_EQ(changes("Chk100g", nullptr), "prc100g");
}

TEST_F(ArticleEditor, ATextIsShownWithoutTheBlanksOfItsColumn) {
    const QString blanks = QString(21, u' ');
    shop.execute("update articulo set des_plu1='LOMO'||?1,des_plu2=' A'||?1,des_plu3='B'||?1", {blanks});
    const auto before = rows(12);
    active<FrmArticulo2>();
    find("12");
    store();
    // A store with nothing typed must leave the 21 blanks in the columns, although the boxes don't
    // show them.
    EXPECT_EQ(changedSince(before, 12), "");
    find("12");
    for (const char* box : {"Text8(0)", "Text8(21)"}) {
        moveFocus(editor().text(box));
        press(editor().text(box), Qt::Key_End);
        keys(" FRESCO");
    }
    store();
    // Typed at the end of the box, FRESCO follows LOMO directly. The blank in front of A stays,
    // and des_plu3, which nobody touched, keeps its 21.
    EXPECT_EQ(column("des_plu1||'|'||des_plu2||'|'||des_plu3", 12), "LOMO FRESCO| A FRESCO|B" + blanks);
}

TEST_F(ArticleEditor, HiddenBoxesHoldTheRestOfTheArticle) {
    shop.execute("update articulo set des_plu2='UNO',des_plux='DIEZ',tar2=1.5,tip_let2=3");
    active<FrmArticulo2>();
    find("12");
    EXPECT_FALSE(editor().text("Text8", 10).isVisible() || editor().text("TxtPrecio").isVisible());
    EXPECT_EQ(editor().get<MemoBox>("RTB1", 4).text(), "UNO DIEZ");
    EXPECT_EQ(editor().text("Text3", 1).text() + ' ' + editor().combo("CmbTipoLetra", 1).text(), "1,5 3");
    // Text3 takes no letter and stays 0; TxtFamilia takes 255, but the store below still writes
    // family 12345.
    type(editor().text("Text3", 0), "x");
    type(editor().text("TxtFamilia"), "255");
    EXPECT_EQ(editor().text("Text3", 0).text() + ' ' + editor().text("TxtFamilia").text(), "0 255");
    editor().text("Text8", 20).setText("FIN");
    store();
    EXPECT_EQ(column("des_plu2||des_plu20||codi_fam", 12), "UNOFIN12345");

    const struct {
        const char* box;
        bool ticked;
        const char* marker;
    } modes[] = {{"Check1", true, "5l.txt"},
                 {"Check3", true, "39l.txt"},
                 {"Check3", false, "40l.txt"},
                 {"Check2", false, "40l.txt"},
                 {"Check3", true, "39l.txt"}};
    // The rows go on from one another, and after each exactly one marker is left, so a new mode
    // has to remove the file of the previous one.
    for (const auto& mode : modes) {
        editor().check(mode.box).setChecked(mode.ticked);
        EXPECT_EQ(QDir(path("")).entryList({"*l.txt"}).join(u' '), mode.marker) << mode.box;
    }
}

TEST_F(ArticleEditor, OrbelScalesTakeNoSecondLineAboveTheirPlus) {
    Parametros.OrbelNuevoProtocolo = true;
    active<FrmArticulo2>();
    keys("500\n\n801\n");
    retype(editor().text("Text8", 0), "A\n");
    // Enter in the first name passes over the second and ends at the code; the focus may arrive
    // later than the key, so it is awaited for up to 60 seconds.
    EXPECT_TRUE(QTest::qWaitFor([] { return focusName() == "CmbCodigo"; }, 60000));
}

TEST_F(ArticleEditor, WhatWasImportedMeanwhileStandsUnlessItWasTyped) {
    shop.execute("update articulo set codi_pes='W' where codigo=12");
    active<FrmArticulo2>();
    find("12");
    // Changes the row behind the open form, as an import would. Only the first name is typed
    // there, so NUEVO beats OTRO while 99, U, 4, 77 and SAL stand.
    shop.execute(
        "update articulo set euros=99,codi_pes='U',tipo_iva=4,codi_fam=77,des_plu1='OTRO',des_plu3='SAL',"
        "usatramos=-1 where codigo=12");
    shop.execute("delete from tramos");
    shop.execute("insert into tramos(codigo,tramo1,euros1,tramo2,euros2) values(12,3,88,-1,-1)");
    const auto imported = rows(12);
    retype(editor().text("Text8", 0), "NUEVO");
    {
        // The store that fails here must not make the form forget what was typed, for the second
        // one relies on it.
        const OtherProgram writer = holdShop(shop);
        store();
    }
    EXPECT_NE(told(), "");
    store();
    EXPECT_EQ(column("euros||codi_pes||tipo_iva||codi_fam||des_plu1||des_plu3", 12), "99U477NUEVOSAL");
    EXPECT_EQ(rows(12)["euros1"], imported["euros1"]);
    EXPECT_EQ(column("usatramos", 12), "-1");
}

TEST_F(ArticleEditor, ABarCodeWithoutATypeStaysInUse) {
    shop.execute("update articulo set art_cbtipo='',art_cb8='1234567'");
    active<FrmArticulo2>();
    find("12");
    store();
    EXPECT_EQ(column("art_cbtipo", 12), "1");
}

TEST_F(ArticleEditor, TheTypeFollowsTheBarCodes) {
    const struct {
        const char *ean13, *ean8, *code128, *stored;  // nullptr: nobody touches the box
    } cases[] = {
        {"8400000002165", nullptr, nullptr, "8400000002165|||2"},
        {"840000000217", nullptr, nullptr, "840000000217|||2"},
        {"\b", "8400215", nullptr, "|8400215||1"},
        {"8400000002165", nullptr, "wk1", "8400000002165|8400215|WK1|1"},
        {nullptr, "\b", nullptr, "8400000002165||WK1|5"},
        {nullptr, nullptr, "\b", "8400000002165|||2"},
        {"\b", nullptr, nullptr, "|||2"},  // the scales print the shop's own format by it
    };
    active<FrmArticulo2>();
    // The codes pile up over the rows. In the fourth all three are there and the short one decides
    // (1); without it the other two give 5, the long one alone 2, and 2 stays when the last is
    // cleared.
    for (const auto& one : cases) {
        find("12");
        // box++ stands in the initializer of the if and so also counts the boxes with nullptr,
        // which keeps text and box in step.
        for (int box = 0; const char* typed : {one.ean13, one.ean8, one.code128})
            if (QWidget& next = editor().text("TxtEAN13", box++); typed) retype(next, typed);
        store();
        EXPECT_EQ(column("art_cb||'|'||art_cb8||'|'||art_cb128||'|'||art_cbtipo", 12), one.stored);
    }
    find("12");
    click(editor().option("Option1"));
    store();
    EXPECT_EQ(column("art_cbtipo", 12), "1");
    // No key is dropped in a code, and a wrong check digit is told.
    for (const char* wrong : {"8400000002166", "84000000021655", "0"}) {
        find("12");
        retype(editor().text("TxtEAN13", 0), wrong);
        store();
        EXPECT_NE(told(), "") << wrong;
        EXPECT_EQ(editor().text("TxtEAN13", 0).text(), wrong);
        editor().button("CmdLimpiar").press();
    }
    // A code that is typed anew keeps the type, whatever others there are.
    shop.execute("update articulo set art_cb='8400000002165',art_cb8='8400215',art_cbtipo='2'");
    find("12");
    // Backspace empties the box for a moment while 8400215 is still there, but the type must not
    // go over to 1. The expected text is the code followed by its type 2.
    retype(editor().text("TxtEAN13", 0), "\b840000000217");
    store();
    EXPECT_EQ(column("art_cb||art_cbtipo", 12), "8400000002172");
}

TEST_F(ArticleEditor, AfterRenumberingTheArticleIsReadAnew) {
    Areas.PedirClaveEspecial = [](const QString&) { return true; };
    active<FrmArticulo2>();
    find("15");
    // Neither stored nor renumbered: the dropped price doesn't stay on show.
    TextBox& price = editor().text("TxtEuros");
    const QString stored = price.text();
    retype(price, "99");
    person.answers = {Answer::No, Answer::No};
    editor().button("CmdOrder").press();
    EXPECT_EQ(price.text(), stored);
    person.answers = {Answer::Yes, Answer::Yes};
    editor().button("CmdOrder").press();
    // By code, 15 comes second after 12, so its PLU goes from 12 to 2.
    EXPECT_EQ(editor().combo("CmbPlu").text(), "2");
    store();
    EXPECT_EQ(result(), "Dato Modificado");
}

TEST_F(ArticleEditor, InTheNationalCurrencyWithASpecialFamily) {
    Parametros.MonedaEuro = false;
    Parametros.FamiliaEspecial = "5";
    Parametros.EtiquetaEspecial = "9";
    placeMarker(path("famplu.pos"));
    active<FrmArticulo2>();
    keys("500\n\n7\n\n9999999\n\n\n0");
    store();
    // The price goes to precio and may be far above the 100000 that is refused in euros. Label 9
    // comes with the special family 5, the first one offered, and the position 7 is the PLU.
    EXPECT_EQ(column("precio||' '||label1||' '||posicion", 500), "9999999 9 7");
}
