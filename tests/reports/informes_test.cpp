/*
 * Reads what the ticket window writes to its text file and prints on its two sheets, and compares
 * it with sums worked out by hand from the sales. informe() gives the lines of the file, and
 * impreso() the pages behind a button. cifras() cuts the tax table out of either one, so that the
 * same figures can be compared across layouts. Further tests cover page breaks, sales made while
 * the window is open, places that cannot be written, and the text and hash of a fiscal row.
 */
#include <QRegularExpression>

#include "reports/scale/fiscal.h"
#include "tests/reports/mostrador.h"
#include "tests/support/bigshop.h"
#include "tests/support/smalldisk.h"

namespace {

const QString guiones = ' ' + QString(107, u'-'), sangria(21, u' ');

// From the table's heading to the grand total.
QString cifras(const QStringList& renglones) {
    const QString todo = renglones.join(u' ').simplified();
    return QRegularExpression("% IVA Base.*?Cuota : [-0-9,]+ [-0-9,]+ Total Base \\+ Cuota : [-0-9,]+")
        .match(todo)
        .captured()
        .remove(u'_')
        .simplified();
}

}  // namespace

TEST_F(ConTiquets, TheTextReportLineByLine) {
    Parametros.NombreEmpresa = "Casa Peña\r\nVigo";
    vender({{"tipoPago", 1},
            {"importe", 10.5},
            {"por5", 0.5},
            {"base5", 10.45},
            {"imp5", 0.05},
            {"factura", "A1"},
            {"numlin", "1"},
            {"lincan", "0"},
            {"codbar", "84"}},
           1);
    // Ten digits fill the code column, which shows that the PLU after it keeps its distance.
    shop.execute("update tickets set code='1234567890'");
    vender({{"tipoPago", 1}, {"importe", 4.5}});
    // A cancelled ticket: its 99 must appear neither in the payments nor in the bases.
    vender({{"importe", 99}, {"stpetic", "64"}, {"base0", 99}}, 1);
    vender({{"importe", 1}, {"vended", "601"}, {"base0", 0.5}});
    // The seller x is counted as seller 0. With type 13 the amount of 2 is in the payments but its
    // base of 2 is not in the tax: the total is 10.45 + 0.50 = 10.95.
    vender({{"importe", 2}, {"vended", "x"}, {"typtic", "13"}, {"base0", 2}});
    const QStringList esperados{" Casa Peña",
                                "Vigo",
                                " ",
                                " Desde:02/03/2026 Hasta:02/03/2026",
                                " ",
                                "Resumen Impuestos y Listado de Tiquets",
                                " ",
                                sangria + "% IVA        Base           Cuota IVA",
                                sangria + QString(37, u'_'),
                                sangria + "00,50       10,45                0,05",
                                sangria + QString(37, u'_'),
                                "Totales Base y Cuota :           10,95                0,05",
                                "Total Base + Cuota   :           11,00",
                                guiones,
                                " Pago total Efectivo:                3",
                                " Pago total Tarjeta :               15",
                                " Pago total Cheque  :                0",
                                guiones,
                                " Vendedor 0 -> Efectivo:         2 Tarjeta:         0 Cheque:         0",
                                " Vendedor 7 -> Efectivo:         0 Tarjeta:        15 Cheque:         0",
                                " Vendedor 601 -> Efectivo:         1 Tarjeta:         0 Cheque:         0",
                                guiones,
                                "Detalle de Tiquets"};
    // Cash is 1 + 2 = 3 and card 10.5 + 4.5 = 15, whoever sold it.
    const QStringList renglones = informe();
    EXPECT_EQ(renglones.first(esperados.size()).join(u'\n'), esperados.join(u'\n'));
    // The first ticket sold comes last in the report, so its block can be compared from the end.
    const QStringList ultimo{
        guiones,
        " Factura : A1",
        " Cliente: 000000  Nombre : Consumidor Final  NIF  : 999999990",
        " Tiquet : 1#Fecha : 02/03/26 09:00:00#Tipo : Venta#Estado : Correcto#EAN13: 84#Importe : 10,5",
        " Mostrador : 1#Balanza : 1#Vendedor : 7#",
        " Líneas : 1#Líneas Canceladas : 0#Forma de Pago : Tarjeta#Entregado : 0#Cambio : 0",
        " Descuento : 0",
        " Nº  Cancelado Código   PLU  Texto                     Precio  Peso     Unidades    Total    IVA",
        " 1   No        1234567890 3    JAMÓN                     2,5     0,4      0           1        2 "
        "(10,00 %)",
        " % IVA        Base           Cuota IVA",
        " 00,50       10,45                0,05"};
    EXPECT_EQ(renglones.last(ultimo.size()).join(u'\n'), ultimo.join(u'\n'));
    EXPECT_EQ(renglones.filter("JAMÓN").size(), 1) << "a marked ticket shows no lines";
}

TEST_F(ConTiquets, OneCustomersReportNamesHimOnce) {
    // The same code on a deleted customer: Eva must not be taken for Ana.
    anadir("cliente", {{"cod_cli", 42}, {"nom_cli", "Eva"}, {"data1", "Luna 2"}, {"borrado", true}});
    anadir("cliente", {{"cod_cli", 42},
                       {"nom_cli", "Ana"},
                       {"data1", "Sol 1"},
                       {"data2", "Vigo"},
                       {"data3", "B12"},
                       {"data4", "36201"}});
    vender({{"codcli", "42"}});
    vender({{"codcli", "43"}});
    elegir(Cliente, "42");
    const QString texto = informe().join(u'/');
    // The code is filled up to six digits, and the address runs data1, data4, data2.
    EXPECT_TRUE(texto.contains("/ Cliente: 000042 / Ana / NIF: B12/ Sol 1, 36201, Vigo/"));
    EXPECT_EQ(texto.count("Ana"), 1);
    elegir(Cliente, "43");
    EXPECT_TRUE(informe().contains(" , , ")) << "nobody knows whose it is";
    elegir(Tipo, "Cheque");
    // No ticket was paid by cheque, so nothing follows the heading of the details.
    EXPECT_EQ(informe().last(), "Detalle de Tiquets");
}

// The file has its lines in fixed places.
TEST_F(ConTiquets, EachSheetButTheFileNamesTheFiltersThatAreOn) {
    vender({{"tipoPago", 1}});
    const auto hojas = [&] {
        QStringList todas;
        for (QStringList hoja : {informe(), impreso("Command1").value(0), impreso("Command2").value(0)}) {
            for (QString& renglon : hoja) renglon = renglon.simplified();
            const auto primero = hoja.indexOf(QRegularExpression("^Desde.*"));
            // Keeps what stands between the period and the title of the summary, the place where
            // the filters are named.
            hoja = hoja.mid(primero + 1, hoja.indexOf(QRegularExpression("^Resumen.*")) - primero - 1);
            todas += hoja.filter(QRegularExpression(".")).join(u'/');
        }
        return todas;
    };
    EXPECT_EQ(hojas(), QStringList(3, ""));
    elegir(Seccion, "1");
    elegir(Vendedor, "7");
    elegir(Tipo, "Tarjeta");
    const QString filtros = "Sección : 1/Vendedor : 7/Tipo : Tarjeta";
    // The file comes first and stays without them, while both printed sheets have all three.
    EXPECT_EQ(hojas(), QStringList({"", filtros, filtros}));
}

TEST_F(ConTiquets, AllThreeReportsShowTheSameTaxByTypeAndRate) {
    // Rates are added up within each type: type 0 has 60 + 40 = 100 at 21, with 12.60 + 8.39 =
    // 20.99 of tax. The 4 of type 1 and the 4 of type 5 stay in separate rows.
    vender({{"por0", 21}, {"base0", 60}, {"imp0", 12.6}, {"por1", 4}, {"base1", 100}, {"imp1", 4}});
    vender({{"por0", 21}, {"base0", 40}, {"imp0", 8.39}, {"por5", 4}, {"base5", 50}, {"imp5", 2}});
    // Goes to the 4 % row of its type, which makes 100 + 10 = 110 and 4 + 0.40 = 4.40.
    vender({{"base1", 10}, {"imp1", 0.4}});  // stored without its rate
    vender({{"por1", 10}, {"base1", 100}, {"imp1", 10}});
    // A rate without sales gets no row where its type has others with sales. The 7 of type 2 is
    // the only one there and is shown with zeros.
    vender({{"por0", 10}, {"por1", 5}, {"por2", 7}, {"por3", 0}, {"base3", 30}});  // no sale at 10 and 5
    // The second pair holds once the sobrebase file exists: the tax is then worked out from the
    // summed base, 21 % of 100 = 21.00, and the total rises by the same cent.
    for (const auto& [cuota, suma] : {std::pair{"20,99", "37,39"}, {"21,00", "37,40"}}) {
        const QString escritas = cifras(informe());
        EXPECT_TRUE(escritas.contains(
            u"21,00 100,00 %1 04,00 110,00 4,40 10,00 100,00 10,00 07,00 0,00 0,00 "
            "00,00 30,00 0,00 04,00 50,00 2,00 Totales Base y Cuota : 390,00 %2 "_qs.arg(cuota, suma)))
            << qPrintable(escritas);
        EXPECT_EQ(cifras(impreso("Command2").value(0)), escritas);
        EXPECT_EQ(cifras(impreso("Command1").value(0)), escritas);
        placeMarker(path("sobrebase"));
    }
}

TEST_F(ConTiquets, ReportsHoldWhatWasSoldSinceTheWindowOpened) {
    vender({{"base0", 10}});
    elegir(Vendedor, "7");
    int vendidos = 1;
    const auto nuevos = [&] {
        // The window is already open and filtered by seller 7. Of the two new sales only this one
        // may count, so the first report must come to 20,00.
        vender({{"base0", 10}});
        vender({{"base0", 10}, {"vended", "8"}});
        return u"Totales Base y Cuota : %1,00"_qs.arg(++vendidos * 10);
    };
    for (const char* boton : {"Command1", "Command2", "CmdTxtFich"}) {
        const QString suma = nuevos();
        // Compared as string_view, since == on two char pointers would compare addresses.
        const bool fichero = boton == std::string_view("CmdTxtFich");
        const QString escritas = cifras(fichero ? informe() : impreso(boton).value(0));
        EXPECT_TRUE(escritas.contains(suma)) << boton << qPrintable(escritas);
        // The list is read again along with the report, so both show the same tickets.
        EXPECT_EQ(lista().count(), vendidos);
    }
    EXPECT_EQ(ventana().combo("CmbFiltro", Vendedor).count(), 3);
    shop.execute("delete from cabecera where vended='7'");
    // The filter stays on seller 7 though he has no sales left, so there is no tax table to find.
    EXPECT_EQ(cifras(informe()), "") << "nobody asked for all sellers";
}

TEST_F(ConTiquets, TheListingBreaksBeforeATicketAndCountsItsSheets) {
    vender({{"por0", 4}, {"por1", 10}}, 60);
    vender({{"stpetic", "64"}}, 3);
    vender({}, 120);
    vender({}, 1);
    const QList<QStringList> paginas = impreso("Command1");
    // Page 1 is the summary, page 2 has tickets 1 and 2, pages 3 and 4 the 120 lines of ticket 3,
    // and page 5 the last ticket. The test must stop on another count, as the pages are indexed
    // below.
    ASSERT_EQ(paginas.size(), 5);
    EXPECT_TRUE(paginas[1][2].endsWith(" N.Item:1"));
    // Sixty and not 63: the cancelled ticket has its heading on this page but none of its 3 lines.
    EXPECT_EQ(paginas[1].filter("JAMÓN").size(), 60);
    EXPECT_EQ(paginas[1].filter(QRegularExpression("-Cancelado -+ N.Item:2$")).size(), 1);
    EXPECT_EQ((paginas[2] + paginas[3]).filter("JAMÓN").size(), 120);
    EXPECT_EQ(paginas[4][1], "(pag. 5 )");
    EXPECT_TRUE(paginas[4].contains("Fin del listado. Páginas: 5"));
    // Printing goes through the list itself and leaves it on the last ticket, row 3 counted from
    // 0, with its single line in the detail.
    EXPECT_EQ(lista().row(), 3);
    EXPECT_EQ(celdas({1}, "Detalle"), "1");
}

TEST_F(ConTiquets, EverySheetOfAnOrdinaryListingHasItsHeader) {
    Parametros.NombreEmpresa = "Casa Peña\r\nSol 1\r\nVigo";
    makeBigShop({.articles = 20, .tickets = 40, .days = 1});
    const QList<QStringList> paginas = impreso("Command1");
    QStringList todo;
    for (int hoja = 0; const QStringList& pagina : paginas) {
        // Three lines of company name push the page number down to index 3; with a name of one
        // line it is at index 1. value() gives an empty text for a shorter page, so the check
        // fails without a crash.
        EXPECT_EQ(pagina.value(3), u"(pag. %1 )"_qs.arg(++hoja));
        todo += pagina;
    }
    EXPECT_EQ(todo.filter("N.Item:").size(), 40);
    EXPECT_TRUE(todo.contains(u"Fin del listado. Páginas: %1"_qs.arg(paginas.size())));
}

TEST_F(ConTiquets, WhatCannotBeWrittenIsToldAndLeavesNothing) {
    vender({}, 2);
    const auto falla = [&](const char* boton, const QString& donde) {
        click(ventana().button(boton));
        const QString aviso = avisos();
        EXPECT_TRUE(aviso.contains(donde) && !aviso.contains("OK...")) << qPrintable(aviso);
        EXPECT_TRUE(exportados().isEmpty() && ventana().isEnabled());
    };
    {
        // The block ends the small disk before the next cases set other places.
        const SmallDisk disco(path("out"));
        disco.fill();
        click(ventana().button("CmdTxtFich"));
        EXPECT_TRUE(avisos().contains(path("out/000")));
        // The file had been begun when the room ran out, so it has to be removed again.
        EXPECT_TRUE(exportados().filter("txt").isEmpty());
    }
    Parametros.ExportRuta = path("gone");
    falla("CmdTxtFich", path("gone"));
    // The answer to the question for a file name, in a folder that does not exist.
    person.texts = {path("gone/x.pdf")};
    falla("Command1", "x.pdf");
}

TEST(Fiscal, TheTextOfARow) {
    // The values follow one another without a separator: 12, then 12.500 with three decimals, the
    // date without its time, nothing for null, a.b. with the comma turned into a point, and last
    // the 007 given apart.
    EXPECT_EQ(TextoFiscal({"n", "x", " lastDate", "nulo", "nombre"},
                          {12, 12.5, "2026-12-15 10:00:00", {}, "a,b."}, "007"),
              "1212.5002026-12-15a.b.007");
    // The known digest of abc begins like this; the hexadecimal digits must be in lower case.
    EXPECT_TRUE(CalcularSHA256("abc").startsWith("ba7816bf8f01cfea"));
}
