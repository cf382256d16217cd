/*
 * Drives the ticket window as a person would: sales are put into the shop, filters, headers and
 * keys are worked, and the cells of the list and of "Detalle" are compared as text. Tickets are
 * known by the number in column 3, which follows the order of the calls to vender(). After
 * unload() the next use of the window opens it anew, and several tests rely on that to see what is
 * kept and what is read again.
 */
#include <QHeaderView>

#include "tests/reports/mostrador.h"

namespace {

QString entradas(const ComboBox& lista) {
    QStringList textos;
    for (int i = 0; i < lista.count(); ++i) textos += lista.itemText(i);
    return textos.join(u' ');
}

}  // namespace

TEST_F(ConTiquets, OpensOnTheNewestDayAndOffersTheRestInOrder) {
    vender({{"fecha", "01/04/26"}, {"d_fecha", QDate(2026, 4, 1)}, {"vended", "10"}});
    vender();
    // Without d_fecha the day can only come from the text in fecha, and it must still sort between
    // the other two.
    vender({{"fecha", "15/03/26"}, {"d_fecha", {}}});
    const auto filtro = [](int cual) { return entradas(ventana().combo("CmbFiltro", cual)); };
    EXPECT_EQ(filtro(Desde), "Todos 02/03/26 15/03/26 01/04/26");
    EXPECT_EQ(filtro(Hasta), "01/04/26");
    // Sellers sort as numbers; as text 10 would come before 7.
    EXPECT_EQ(filtro(Vendedor), "Todos 7 10");
    EXPECT_EQ(celdas({3}), "1");

    elegir(Desde, "15/03/26");
    // Hasta offers no day before Desde, so a period cannot run backwards.
    EXPECT_EQ(filtro(Hasta), "15/03/26 01/04/26");
    EXPECT_EQ(celdas({3}), "3 / 1");
    elegir(Hasta, "15/03/26");
    EXPECT_EQ(celdas({3}), "3");
    elegir(Desde, "Todos");
    EXPECT_EQ(filtro(Hasta), filtro(Desde));
    EXPECT_EQ(celdas({3}), "2 / 3") << "somebody has chosen the last day";
    vender({{"fecha", "02/04/26"}, {"d_fecha", QDate(2026, 4, 2)}});
    emit lista().headerClicked(0);  // reads the lists anew
    elegir(Desde, "02/03/26");
    EXPECT_EQ(celdas({3}), "2 / 3");
    // The chosen 15/03/26 now lies before Desde and cannot stay, so Hasta goes to the newest day,
    // 02/04/26, and ticket 4 joins ticket 1.
    elegir(Desde, "01/04/26");
    EXPECT_EQ(celdas({3}), "1 / 4");

    // The first day of a period is typed, and at once the last one: neither has sales.
    ASSERT_TRUE(QTest::qWaitForWindowActive(&ventana()));
    ventana().combo("CmbFiltro", Desde).setFocus();
    // Between 3 and 31 March there is only the sale of 15/03/26, ticket 3. The result is waited
    // for, as it need not be there when the last key returns.
    typeAhead(ventana(), "3/3\t31/3\t");
    EXPECT_TRUE(QTest::qWaitFor([] { return celdas({3}) == "3"; }));
}

TEST_F(ConTiquets, CodesReadAsWordsAndMissingValuesAsNothing) {
    anadir("cliente", {{"cod_cli", 42}, {"nom_cli", " Ana "}, {"data3", "B12"}});
    vender({{"stpetic", "64"}, {"codcli", "42"}, {"tipoPago", 12}, {"importe", 2.5}, {"por5", 4}});
    vender({{"typtic", "9"}, {"codcli", "42'x"}, {"tipoPago", 3}, {"factura", {}}});
    // A ticket of type 12 is left out of the ordinary list, hence two rows below for three sales.
    // It shows only under "Descartados".
    vender({{"typtic", "12"}});
    EXPECT_EQ(lista().model()->columnCount(), 38);
    EXPECT_EQ(celdas({9, 12, 13, 14, 34, 35, 37, 38}),
              "2,5|Venta|Cancelado|Order|4,00|0|Ana|B12 / 0||Correcto||0,00|0||");
    // The quote in the code would break a query that had it pasted in as it is. The missing
    // factura of this ticket reads as 15 blanks.
    elegir(Cliente, "42'x");
    EXPECT_EQ(celdas({3, 18}), "2|" + QString(15, u' '));
    // Customer 42'x has no discarded ticket, so the list is empty and disabled until the customer
    // filter is lifted.
    elegir(Tipo, "Descartados");
    EXPECT_FALSE(lista().isEnabled());
    elegir(Cliente, "Todos");
    EXPECT_EQ(celdas({3, 12}), "3|Descart.");
    EXPECT_EQ(avisos(), "");
}

TEST_F(ConTiquets, AHeaderSortsAndTheOrderOutlastsTheWindow) {
    vender({{"factura", "A000009 "}, {"vended", "2"}, {"d_hora", QTime(12, 0)}, {"codbar", " "}});
    vender({{"factura", "B000001"}, {"vended", "10"}, {"d_hora", QTime(13, 0)}, {"codbar", "84"}});
    vender({{"factura", "C000005"}, {"vended", "2"}, {"d_hora", QTime(8, 0)}, {"codbar", "85"}});
    // Columns count from 1, as in celdas(). For column 2 the times decide: ticket 3 at 08:00,
    // ticket 1 at 12:00, ticket 2 at 13:00.
    for (const auto& [columna, orden] : {std::pair{2, "3 / 1 / 2"},
                                         {6, "2 / 1 / 3"},
                                         {11, "2 / 3 / 1"},
                                         {18, "1 / 2 / 3"},
                                         {9, "2 / 3 / 1"}}) {
        // Sections count from 0, so column 2 is section 1.
        emit lista().horizontalHeader()->sectionClicked(columna - 1);
        EXPECT_EQ(celdas({3}), orden) << columna;
        ventana().unload();
        EXPECT_EQ(celdas({3}), orden) << columna;
    }
}

TEST_F(ConTiquets, EnterShowsTheTicketsOwnLinesByNumber) {
    // Three tickets share number and type and differ only in stpetic or seccion. Lines looked up
    // by number alone would mix 10, 1 and 2 of them.
    vender({{"nume", "00001"}, {"typtic", "9"}}, 10);
    vender({{"nume", "00001"}, {"typtic", "9"}, {"stpetic", "192"}}, 1);
    vender({{"nume", "00001"}, {"typtic", "9"}, {"seccion", "2"}}, 2);
    // Ten lines show that the order is numeric; as text 10 would follow 1.
    for (const char* lineas : {"1 / 2 / 3 / 4 / 5 / 6 / 7 / 8 / 9 / 10", "1", "1 / 2"}) {
        press(lista(), Qt::Key_Down);
        // Moving to another ticket empties the detail, so the lines of the former one never stand
        // beside the new row.
        EXPECT_EQ(celdas({1}, "Detalle"), "");
        press(lista(), Qt::Key_Return);
        EXPECT_EQ(celdas({1}, "Detalle"), lineas);
    }
    EXPECT_TRUE(celdas({4, 5, 6, 7, 9, 11}, "Detalle").startsWith("JAMÓN|2,5|0,4|0|No|10"));
}

TEST_F(ConTiquets, AQueryThatFailsIsOneMessageAndAnEmptyList) {
    shop.dropTable("cabecera");
    EXPECT_EQ(lista().count(), 0);
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(avisos().contains("cabecera"));
    EXPECT_TRUE(ventana().isEnabled());
}

TEST_F(ConTiquets, TablesOfAnotherMachineAreReadOnlyWhereTheyExist) {
    placeMarker(path("merlida.cfg"));
    vender({}, 2);
    // The first pass has only the plain tables and must fall back on them. The second has the KD40
    // copies, made before the next sale, so ticket 2 with its 3 lines must not appear.
    for (const bool propias : {false, true}) {
        if (propias) {
            for (const QString tabla : {"cabecera", "tickets"})
                shop.execute(u"create table %1KD40 as select * from %1"_qs.arg(tabla));
            vender({}, 3);
        }
        press(lista(), Qt::Key_Down);
        press(lista(), Qt::Key_Return);
        EXPECT_EQ(celdas({3}) + ": " + celdas({1}, "Detalle"), "1: 1 / 2");
        ventana().unload();
    }
    EXPECT_EQ(avisos(), "");
}

TEST_F(ConTiquets, TabVisitsEveryControlAndAQueryKeepsTheFocus) {
    vender();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&ventana()));
    QStringList visitados;
    // Fourteen controls take the focus; the fifteenth step shows that Tab comes round to the
    // first.
    for (int paso = 0; paso < 15; ++paso) {
        visitados += ventana().focusWidget()->objectName().remove("CmbFiltro");
        // Changes the first filter, which runs a query. If that moved the focus, the Tab below
        // would start from the wrong control.
        if (paso == 0) press(*ventana().focusWidget(), Qt::Key_Down);
        press(*ventana().focusWidget(), Qt::Key_Tab);
    }
    EXPECT_EQ(
        visitados.join(u' '),
        "(0) (1) (3) (2) (4) (5) (6) Command1 Command2 Command3 CmdExport CmdTxtFich Lista Detalle (0)");
    EXPECT_EQ(ventana().combo("CmbFiltro", Seccion).text(), "1");
}

TEST_F(ConTiquets, ControlsGrowWithTheWindow) {
    vender({}, 2);
    const QRect antes = ventana().button("CmdExport").geometry();
    ventana().resize(ventana().width() * 2, ventana().height());
    // Only the width was doubled, so left and width double while top and height stay.
    EXPECT_EQ(ventana().button("CmdExport").geometry(),
              QRect(antes.left() * 2, antes.top(), antes.width() * 2, antes.height()));
    const auto* banda = ventana().findChild<HeaderBand*>();
    EXPECT_EQ(banda->geometry(), QRect(0, 0, ventana().width(), banda->minimumHeight()));
    ventana().resize(10, 10);
    EXPECT_EQ(ventana().size(), QSize(pixels(4000), pixels(4000)));
}

TEST_F(ConTiquets, NoWordIsCutOffInAnyLanguage) {
    vender({}, 2);
    for (const int idioma : {3000, 2000, 1000, 0}) {
        speak(idioma);
        // The window's own size is read before the first resize() of the round.
        for (const QSize medida : {ventana().size(), QSize(1016, 736)}) {
            ventana().resize(medida);
            expectFits(ventana(), u"tiquets-%1-%2"_qs.arg(idioma).arg(medida.width()));
        }
        for (const QHeaderView* cabecera : {lista().horizontalHeader(), lista("Detalle").horizontalHeader()})
            for (int i = 0; i < cabecera->count(); ++i)
                EXPECT_GE(cabecera->sectionSize(i), cabecera->sectionSizeHint(i)) << idioma << ' ' << i;
        // The next language needs a window built after speak().
        ventana().unload();
    }
}
