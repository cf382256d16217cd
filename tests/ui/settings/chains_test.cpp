// What the controls do to each other, to the marker files and to the settings in force.
#include "database/articles/articulos.h"
#include "tests/ui/settings/fixture.h"

TEST_F(Settings, OpeningPutsTheMarkersInOrder) {
    // Markers before and after opening. Of asign3 and asign5 only the first stays, asign.tst alone
    // gains asign1.tst, and nolabel.txt brings nopack.txt and nopre.txt along. The third set is
    // already in order and stays as it is.
    const std::pair<QString, QString> cases[] = {
        {"asign3.tst asign5.tst", "asign3.tst"},
        {"asign.tst", "asign.tst asign1.tst"},
        {"asign.tst asign4.tst test.tst", "asign.tst asign4.tst test.tst"},
        {"nolabel.txt", "nolabel.txt nopack.txt nopre.txt"},
    };
    for (const auto& [before, after] : cases) {
        for (const QString& file : before.split(' ')) placeMarker(path(file));
        LeerParametros();
        EXPECT_EQ(markers(), before);
        // Opening is enough to put them in order, and Escape does not undo it.
        press(open(), Qt::Key_Escape);
        EXPECT_EQ(markers(), after);
        for (const QString& file : after.split(' ')) removeFile(path(file));
    }
}

TEST_F(Settings, NothingThatWasCancelledCounts) {
    placeMarker(path("asign1.tst"));
    const Lines before = stored();
    const auto leave = std::to_array<std::function<void()>>({[&] { press(*window, Qt::Key_Escape); },
                                                             [&] { window->close(); },
                                                             [&] { click(window->button("CmdCancelar")); }});
    for (const auto& cancel : leave) {
        open();
        for (const char* name : {"ChkSHname", "Option6", "ChkParked", "ChkZerbal", "Image1(1)"}) change(name);
        change("ChkBorrarTotalGA");
        // An accept would refuse this port, so a cancel that ran the same checks would leave a
        // message.
        change("TxtPuerto", "70000");
        cancel();
        EXPECT_FALSE(isLoaded<FrmConfiguracion2>());
        EXPECT_EQ(told(), QStringList());
        EXPECT_EQ(markers(), "asign1.tst");
        // Image1(1) chose another language, so the words in force must be back to the earlier one.
        EXPECT_EQ(LeerTextoIdioma(Txt::Tienda), "Tienda");
    }
    open();
    // An accept straight afterwards would write any cancelled choice that was still remembered.
    ASSERT_TRUE(accept());
    EXPECT_EQ(changedSince(before), Lines());
}

TEST_F(Settings, AFileThatCannotBeMadeIsTold) {
    placeMarker(path("exporta"));
    open();
    // Both names are now taken, this one by a folder, so the accept cannot make what the boxes ask
    // for.
    makeFolder(path("shname.txt"));
    for (const auto& [box, file] : {std::pair{"ChkZerbal", "exporta"}, {"ChkSHname", "shname.txt"}}) {
        change(box);
        ASSERT_FALSE(accept());
        EXPECT_TRUE(told().value(0).contains(file));
        // rmdir fails on a plain file, and then remove takes it away.
        QDir().rmdir(path(file)) || QFile::remove(path(file));
        ASSERT_TRUE(accept());
        open();
    }
    EXPECT_EQ(markers(), "exporta shname.txt");
}

TEST_F(Settings, HiddenOptionsFollowTheirRules) {
    const Lines usual = stored();
    const std::pair<Lines, Lines> cases[] = {
        {{{91, "-1"}, {45, "-1"}, {46, "4800,E,8,1,2"}}, {{46, "1200,E,7,1,2"}}},
        {{{91, "-1"}, {45, "-1"}, {46, "9600,E,8,1,6"}}, {}},
        {{{45, "-1"}, {46, "19200,E,8,1,5"}, {9, "4800,E,8,1,5"}}, {{9, "4800,E,8,1,1"}}},
        {{{118, "1"}, {143, "1"}}, {{142, "1"}, {144, "1"}}},
        {{{118, "1"}, {142, "1"}, {143, "1"}, {145, "1"}}, {}},
        {{{118, "1"}, {140, "1"}, {141, "1"}}, {{140, "0"}}},
        {{{140, "1"}, {143, "1"}}, {{143, "0"}}},
        {{{146, "1"}, {43, "0"}}, {{5, "1"}, {43, "1"}}},
        {{{102, "1"}, {4, "1"}}, {{3, "0"}}},
        {{{60, "1"}}, {{60, "0"}}},
    };
    for (const auto& [inFile, changed] : cases) {
        SCOPED_TRACE(testing::PrintToString(inFile));
        // store touches only the lines it is given, so the usual values go back first; otherwise
        // the previous case would show through.
        store(usual);
        store(inFile);
        const Lines before = stored();
        open();
        ASSERT_TRUE(accept());
        EXPECT_EQ(changedSince(before), changed);
    }
}

TEST_F(Settings, TheCodeOptionNeedsASingleCounter) {
    shop.execute("update seccion set enviardatos='KD40'");
    store({{91, "1"}, {138, "1"}});
    EXPECT_EQ(open().combo("CmbTipoJ4").count(), 3);
    EXPECT_EQ(told().size(), 1);
    EXPECT_FALSE(window->check("chkJ4Cod").isChecked());
    // Leaves one live counter. The settings are read again before opening, since the shop was
    // changed behind their back.
    shop.execute("update seccion set borrado=-1 where codi_ident=8");
    LeerParametros();
    EXPECT_EQ(open().combo("CmbTipoJ4").count(), 1);
}

TEST_F(Settings, OnlyTheFactoryChangesTheCurrencyAndOnlyAcceptPutsItInForce) {
    ComboBox& currency = open().combo("CmbMoneda");
    // Without the factory's password the key must leave the choice at Euro.
    press(currency, Qt::Key_Up);
    EXPECT_EQ(currency.text(), "Euro");
    Areas.PedirClaveEspecial = [](const QString& account) { return account == "FABRICA"; };
    press(currency, Qt::Key_Up);
    EXPECT_EQ(told(), QStringList{LeerTextoIdioma(Txt::AvisoMonedaNacional)});
    // The list has moved, but the setting in force waits for the accept.
    EXPECT_TRUE(Parametros.MonedaEuro);
    const Lines before = stored();
    ASSERT_TRUE(accept());
    EXPECT_FALSE(Parametros.MonedaEuro);
    EXPECT_EQ(changedSince(before), (Lines{{35, "Nacional"}}));
}

TEST_F(Settings, PricesKeepTheirFiguresInAnotherCurrency) {
    Areas.PedirClaveEspecial = [](const QString&) { return true; };
    // Hides the fixture's change: this one opens the window, moves the currency one entry and
    // accepts.
    const auto change = [&](Qt::Key key) {
        press(open().combo("CmbMoneda"), key);
        EXPECT_EQ(told(), QStringList{LeerTextoIdioma(Txt::AvisoMonedaNacional)});
        EXPECT_TRUE(accept());
    };
    // The name is pasted into the columns, so euros reads euros, euros1 and euros2. An article's
    // price is joined to its tran_plu, as in 18.9* for article 1.
    const auto prices = [&](const QString& currency) -> QString {
        return shop.value("select group_concat(" + currency + "||tran_plu,' ') from articulo").text() +
               shop.value("select ' '||" + currency + "1||' '||" + currency + "2 from tramos").text();
    };
    // The last two have had prices of their own in the other currency.
    shop.execute(
        "insert into articulo(codigo,euros,precio,tran_plu) values(1,18.9,1,'*'),(2,0,1,'*'),"
        "(3,5,null,'*'),(4,2.5,400,'*'),(5,3,3,'*')");
    shop.execute(
        "insert into tramos(codigo,tramo1,euros1,precio1,tramo2,euros2,precio2) "
        "values(1,3,17.5,1,-1,-1,-1),(5,3,2,300,-1,-1,-1)");
    change(Qt::Key_Up);
    // Articles 1 to 3 take over their euro figures, 18.9, 0 and 5. Articles 4 and 5 keep 400 and 3
    // and lose the *.
    EXPECT_EQ(prices("precio"), "18.9* 0* 5* 400 3 17.5 -1");
    // Given while the national currency is in force, so on the way back 20 replaces the old 18.9,
    // while article 4 returns to its own 2.5.
    RegArticulo dearer{.codigo = 1, .precio = 20};
    CambiarPrecioArticulo(dearer, true);
    change(Qt::Key_Down);
    EXPECT_EQ(prices("euros"), "20 0* 5* 2.5 3 17.5 -1");
}
