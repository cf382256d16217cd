/*
 * Works the price window as a cashier would, by codes, PLUs, the list, labels and the filter, and
 * checks which articles end up changed. All articles start with tran_plu '*', and waiting() lists
 * those where it has become something else, so a price that went to the wrong article shows up as
 * well as one that got lost. Several tests change the tables behind the open window or hold the
 * database, to see that the window neither overwrites nor pretends.
 */
#include "ui/masterdata/prices/precios.h"

#include "platform/files/textfile.h"
#include "platform/forms/rowsbox.h"
#include "tests/ui/masterdata/teclado.h"

namespace {

// Codes 1 to 15 with the PLUs 115 down to 101, and one article on another counter. Of a deleted one only the
// code is left.
class Prices : public Editing {
  protected:
    Prices() {
        const char* insert =
            "insert into articulo(codigo,plu,codi_ident,codi_fam,des_plu1,euros,tran_plu) "
            "values(?,?,?,?,?,?,'*')";
        // Code and PLU add up to 116, so PLU 113 is article 3. Prices run the other way from the
        // codes, from 19 for article 1 down to 5 for article 15. Codes 1 and 2 are family 4, the
        // others family 5.
        for (int code = 1; code <= 15; ++code)
            shop.execute(insert, {code, 116 - code, 1, code < 3 ? 4 : 5, "PAN", 20 - code});
        // Shares PLU 101 with article 15 and family 4 with articles 1 and 2, so a mix-up of
        // counters would be noticed.
        shop.execute(insert, {50, 101, 2, 4, "VINO", 9});
        shop.execute("insert into articulo(codigo,codi_ident,borrado,tran_plu) values(60,0,-1,'*')");
    }

    static Window& window() { return form<FrmCambiosPrecio>(); }
    static RowsBox& list() { return window().get<RowsBox>("Lista"); }
    static QString result() { return window().label("LblInfo").text(); }
    QString waiting() const {
        return rows("select codigo,euros from articulo where tran_plu<>'*' order by 1");
    }
};

TEST_F(Prices, APriceThatWasNotTypedStaysAsItIsStored) {
    opened<FrmCambiosPrecio>();
    keys("3\n2.50\n");
    EXPECT_EQ(waiting() + ' ' + result() + ' ' + list().cell(2, 4), "3|2.5 Modificado 2,50");
    // Enter on a price box in which nothing was typed must leave the article alone.
    keys("\t\n");
    EXPECT_EQ(waiting() + ' ' + result(), "3|2.5 No se ha modificado el precio");

    keys("15\n3\n15\n");
    // Changes the article while the window shows its older price. Had the plain Enter stored that
    // price, the 7 would be lost.
    shop.execute("update articulo set euros=7, label1='otra' where codigo=15");
    keys("\n");
    EXPECT_EQ(rows("select euros,label1 from articulo where codigo=15"), "7|otra");
}

TEST_F(Prices, AfterAnEnterTooManyACodeIsNoPrice) {
    opened<FrmCambiosPrecio>();
    // The extra Enters pass over the next article without changing it, and 15 and 12 are taken as
    // codes again, not as prices.
    keys("3\n5\n\n\n15\n3\n\n\n12\n4\n");
    EXPECT_EQ(waiting(), "3|5 / 12|4 / 15|3");
}

TEST_F(Prices, ACodeLeftForTheListGivesItsPriceToNobodyElse) {
    opened<FrmCambiosPrecio>();
    // The unknown codes fall back to 15, the last one found, in both the box and the list.
    for (const auto& [typed, shown] : {std::pair("15", "15"), {"999", "15"}, {"9999999", "15"}}) {
        window().text("tXTcODIGO").setFocus();
        keys(typed);
        list().setFocus();  // as a click on the scroll bar does
        EXPECT_EQ(window().text("tXTcODIGO").text() + list().cell(list().row(), 0), QString(shown) + shown);
    }
    keys("12\n3\n");  // the list passes the code on
    EXPECT_EQ(waiting(), "12|3");
}

TEST_F(Prices, ACodeThatIsTypedOnAnOptionOrButtonCounts) {
    opened<FrmCambiosPrecio>();
    // The first click switches to PLUs. The digits are typed on the clicked control itself and
    // still have to reach the code box.
    const std::pair<QWidget*, const char*> clicked[] = {
        {&window().option("Option1", 1), "113"},
        {&window().check("Check1"), "112"},
        {&window().button("Command2"), "111"},
    };
    for (const auto& [control, plu] : clicked) {
        click(*control);
        keys(plu + QString("\n30\n"));
    }
    EXPECT_EQ(waiting(), "3|30 / 4|30 / 5|30");
    click(window().option("Option1", 1));
    // The keypad's End counts as a 1, which together with 10 makes PLU 110, article 6.
    QKeyEvent padOne(QEvent::KeyPress, Qt::Key_End, Qt::KeypadModifier, 0, 0xff9c, 0);  // without NumLock
    QApplication::sendEvent(QApplication::focusWidget(), &padOne);
    keys("10\n");
    click(window().check("Check1"));  // the price goes on
    keys("20\n");
    EXPECT_EQ(waiting(), "3|30 / 4|30 / 5|30 / 6|20");
    click(window().check("Check1"));
    keys("109\n15\n");
    click(window().check("Check1"));  // at the price of the next article, which nobody has chosen
    keys("108\n16\n");
    EXPECT_EQ(waiting(), "3|30 / 4|30 / 5|30 / 6|20 / 7|15 / 8|16");
}

TEST_F(Prices, AClickOnARowLeadsToItsPriceAlsoByWayOfAQuestion) {
    opened<FrmCambiosPrecio>();
    const auto clickRow = [](int row) {
        const QRect place = list().visualRect(list().model()->index(row, 0));
        // Item views take mouse events on their viewport, so the click goes there, at the middle
        // of the row's first cell.
        QTest::mouseClick(list().viewport(), Qt::LeftButton, {}, place.center());
    };
    clickRow(2);
    keys("8");
    // The 8 for article 3 isn't stored yet, so the click raises one question. After it the 8 is
    // stored and the 9 goes to article 2.
    clickRow(1);
    EXPECT_EQ(person.messages.size(), 1);
    keys("9\n");
    EXPECT_EQ(waiting(), "2|9 / 3|8");
}

TEST_F(Prices, APluIsLookedUpAgainInTheCounterThatIsChosen) {
    shop.execute("insert into articulo(codigo,plu,codi_ident,tran_plu) values(51,150,2,'*')");
    opened<FrmCambiosPrecio>();
    click(window().option("Option1", 1));
    const char* const both = "50|4.95 / 51|4.95";
    // PLU 101 exists on both counters, 150 only on counter 2 and 102 only on counter 1. The
    // changes add up, so the last round must leave the list as it was.
    for (const auto& [plu, changed] : {std::pair("101", "50|4.95"), {"150", both}, {"102", both}}) {
        window().combo("Combo1").setText("1");
        window().goTo(window().text("tXTcODIGO"));
        keys(plu);
        window().combo("Combo1").setFocus();  // as a click does
        window().combo("Combo1").setText("2");
        window().goTo(window().text("TxtNuevoPrecio", 0));
        keys("4.95\n");
        EXPECT_EQ(waiting(), changed) << plu;
    }
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::NoExistePluArticulo));
}

TEST_F(Prices, ARefusedPriceIsNotShownAsGiven) {
    Parametros.RechazarPrecioCero = true;
    shop.execute("update articulo set label1='0' where codigo=2");  // as the article editor does
    opened<FrmCambiosPrecio>();
    keys("99\n");
    EXPECT_EQ(told() + focusName(), LeerTextoIdioma(Txt::NoExisteCodigoArticulo) + "tXTcODIGO");
    window().option("Option1", 1).setFocus();  // as a click does: it may be a PLU
    EXPECT_EQ(told() + focusName(), "Option1(1)");
    window().goTo(window().text("tXTcODIGO"));
    keys("2\n0\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::PrecioNoPuedeSerCero));
    // The comma makes the price 0,5. With the database held it must appear neither in the list's
    // column of new prices nor in the table.
    whileHeld([] { keys(",5\n"); });
    EXPECT_EQ(told() + list().cell(1, 4) + waiting(), LeerTextoIdioma(Txt::BaseEnUso));
    // The first Enter stores the 0,5 that failed before. Then article 4 is chosen and deleted
    // behind the window, so its 8 must not show as given.
    keys("\n4\n");
    shop.execute("update articulo set borrado=-1 where codigo=4");
    keys("8\n");
    EXPECT_EQ(list().cell(3, 4) + waiting(), "2|0.5");
}

TEST_F(Prices, TheFilterTakesItsTextAsItIsAndGivesWayToASearch) {
    shop.execute("update articulo set des_plu1='PIÑA 5% L''Á', prc100g=-1 where codigo=7");
    opened<FrmCambiosPrecio>();
    TextBox& filter = window().text("Text1");
    // The wildcards of SQL count as plain characters: _ finds nothing and % just the article with
    // 5%. Blanks around the text and upper or lower case, also of accented letters, make no
    // difference.
    for (const auto& [text, count] : {std::pair{"_", 0}, {" pan ", 14}, {"%", 1}, {"l'á", 1}, {"piña", 1}}) {
        filter.setText(text);
        EXPECT_EQ(list().count(), count) << text;
    }
    EXPECT_TRUE(window().label("Lbl100g").isVisible());
    // Article 9 doesn't match the filter, so finding it has to clear the filter first.
    keys("9\n1\n");
    EXPECT_EQ(filter.text() + waiting(), "9|1");
    // Article 50 is on the other counter, and the search switches the combo to 2.
    keys("50\n2\n");
    EXPECT_EQ(window().combo("Combo1").text() + ' ' + waiting(), "2 9|1 / 50|2");
}

TEST_F(Prices, WithoutItsCounterAPluIsNobodys) {
    shop.execute("update articulo set plu=7 where codigo=50");
    opened<FrmCambiosPrecio>();
    click(window().option("Option1", 1));
    window().goTo(window().text("tXTcODIGO"));
    // Counter 1 has no PLU 7. Article 50 has it on counter 2, but that counter is never chosen, so
    // the price goes to nobody.
    keys("7");
    window().combo("Combo1").setFocus();
    window().text("TxtNuevoPrecio", 0).setFocus();
    keys("8\n");
    EXPECT_EQ(waiting(), "");
    told();
}

TEST_F(Prices, KeysAndHeadingsMoveThroughTheList) {
    opened<FrmCambiosPrecio>();
    const struct {
        int from;
        Qt::Key key;
        // Page keys move ten rows, as from 3 to 13 and from 10 to 0. From 4 and from 9 they leave
        // the row as it is, and the arrows stop at either end.
        int to;
    } moves[] = {{3, Qt::Key_PageDown, 13}, {4, Qt::Key_PageDown, 4}, {9, Qt::Key_PageUp, 9},
                 {10, Qt::Key_PageUp, 0},   {14, Qt::Key_Down, 14},   {1, Qt::Key_Up, 0}};
    for (const auto& move : moves) {
        list().chooseRow(move.from);
        press(window().text("tXTcODIGO"), move.key);
        EXPECT_EQ(list().row(), move.to);
    }
    for (const auto& [column, first] : {std::pair{5, "1"}, {3, "15"}, {0, "1"}, {5, "15"}, {1, "15"}}) {
        emit list().headerClicked(column);
        EXPECT_EQ(list().cell(0, 0), first) << column;
    }
    makeFolder(path("etc"));
    replaceText(path("olmera.txt"), "");
    press(window(), Qt::Key_Escape);
    EXPECT_FALSE(isLoaded<FrmCambiosPrecio>());
    EXPECT_TRUE(readText(path("etc/preferencias.ini")).contains("CHGPRECIO1011"));
    // The old window is gone, so this asks a new one, which comes up in PLU mode from the stored
    // preferences.
    EXPECT_EQ(window().label("LblcoDIGO").text() + window().text("tXTcODIGO").text(), "PLU101");
}

TEST_F(Prices, TheListKeepsTheOrderOfItsHeadingAndEndsAtItsLastRow) {
    opened<FrmCambiosPrecio>();
    window().check("Check1").setChecked(true);
    // Sorted by this column the list runs from article 15 to article 1, so after article 3 the
    // prices 8 and 9 go to 2 and 1. Then the list ends, and 15 is taken as a code again.
    emit list().headerClicked(3);
    keys("3\n7\n8\n9\n15\n4\n");
    EXPECT_EQ(waiting(), "1|9 / 2|8 / 3|7 / 15|4");
}

TEST_F(Prices, ALabelOfAnArticleIsAskedForLikeAPrice) {
    opened<FrmCambiosPrecio>();
    // The Tab passes over the price into the label box, and the Down key then raises the question
    // about article 3.
    keys("3\n\tx.xml");
    press(*QApplication::focusWidget(), Qt::Key_Down);
    EXPECT_TRUE(told().contains("3 PAN"));
    EXPECT_EQ(rows("select codigo,label1 from articulo where label1<>''"), "3|x.xml");
}

TEST_F(Prices, LabelsOfAFamilyAreMarkedForSending) {
    shop.execute("update articulo set label2='0' where codigo=1");  // none
    opened<FrmCambiosPrecio>();
    keys("2\n\tl'a");
    click(window().button("Command2"));
    EXPECT_EQ(window().text("tXTcODIGO").text() + told(), "2") << "the article on show has changed";
    const QString labelled = "select codigo,label1,label2 from articulo where tran_plu='' order by 1";
    // The label goes to the whole family 4, article 50 on the other counter included. The quote in
    // the name arrives intact, and .xml is added.
    EXPECT_EQ(rows(labelled), "1|l'a.xml| / 2|l'a.xml| / 50|l'a.xml|");
    whileHeld([] { click(window().button("Command3")); });
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::BaseEnUso));
    click(window().button("Command3"));
    EXPECT_EQ(rows(labelled), "1|| / 2|| / 50||");
}

TEST_F(Prices, ALabelIsNoLongerThanItsColumn) {
    opened<FrmCambiosPrecio>();
    // One character more than the 60 that are kept. The second check covers the way through the
    // whole family.
    keys("\n\t" + QString(61, u'x') + "\n");
    EXPECT_EQ(told() + rows("select length(label1) from articulo where codigo=1"), "60");
    click(window().button("Command2"));
    EXPECT_EQ(told() + rows("select distinct length(label1) from articulo where codi_fam=4"), "60");
}

TEST_F(Prices, AUserBoundToACounterSeesAndChangesOnlyItsArticles) {
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 2;
    opened<FrmCambiosPrecio>();
    EXPECT_EQ(window().combo("Combo1").text() + ' ' + list().cell(0, 0), "2 50");
    EXPECT_FALSE(window().combo("Combo1").isEnabled());
    keys("3\n");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::NoExisteCodigoArticulo));
    keys("50\n\tx");
    click(window().button("Command2"));
    // The price of 50 is still 9, it is listed because of its label. Articles 1 and 2 are of the
    // same family but on counter 1, and stay untouched.
    EXPECT_EQ(waiting(), "50|9");
}

// Uses the plain Editing fixture, since Prices would put its articles in.
TEST_F(Editing, AShopWithoutArticlesHasNoPricesToChange) {
    Window& window = opened<FrmCambiosPrecio>();
    keys("\n");
    EXPECT_EQ(window.label("LblInfo").text(), LeerTextoIdioma(Txt::NoHayArticulos));
    EXPECT_FALSE(window.text("TxtNuevoPrecio", 0).isEnabled());
}

}  // namespace
