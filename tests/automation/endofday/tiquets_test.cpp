/*
 * Tests three ways of exporting tickets: one file per ticket in exporta, SDF files that grow, and
 * the VUNA template. Each test fills the shop with vender, runs an export and compares the exact
 * text. For the exporta files the reserv3 marks are checked too, since they decide what a later
 * run still has to send. Exports are often run twice, because a repeat must neither lose nor
 * double a ticket.
 */
#include "interchange/tickets/sdf.h"
#include "interchange/tickets/vuna.h"
#include "interchange/tickets/zerbal.h"
#include "tests/automation/endofday/ventas.h"

namespace {

class Tiquets : public ConVentas {
  protected:
    Tiquets() {
        // BB gives scale 03 and TTTT gives ticket 0017 in a name such as 0310017.15A.
        Parametros.PatronFicheroTiquets = "BBXTTTT";
        add("articulo", {{"codigo", 1234}, {"plu", 56}, {"borrado", false}});
        add("iva", {{"tipo", 1}, {"valor", 21}});
    }
};

TEST_F(Tiquets, ATicketsFileHasItsRecords) {
    vender(17, day, {{"codbar", " "}, {"stpetic", "65"}, {"importe", 0.1}, {"reserv3", "--"}},
           {{{"amount", 10.1}, {"weight", 1.234}, {"porcentaje", 10}},
            {{"amount", -10}, {"units", -2}, {"porcentaje", 10}, {"reserv3", "??"}},
            {{"lincan", "1"}, {"units", 3}, {"code", "9"}},
            {{"iva", 5}},
            {{"reserv3", "SI"}}});
    vender(18, day, {}, {});
    EXPECT_TRUE(Zerbal_EnviaTiquetsPendientes());
    EXPECT_EQ(QDir(path("exporta")).entryList(QDir::Files).join(u' '), "0310017.15A tiquet.buffer");
    // The lines at 10 % add up to 10.1 - 10 = 0.10, or 0.10 / 1.1 = 0.09 before tax. Code 9 has no
    // row in articulo, so its plu is 0000. The fifth line already carries SI and gets no record.
    EXPECT_EQ(texto("exporta/0310017.15A"),
              "H05030008             00100000.10B151020300905"
              "00000.09"
              "00000.0000000.0900000.0000000.0000000.00"
              "00000.0000000.1000000.0000000.0000000.00\n"
              "L05             001005600010.50001.23400010.10+PN0012341\n"
              "L05             002005600010.50-000002-0010.00-UN0012341\n"
              "L05             003000000010.50000000300012.60+US0000091\n"
              "L05             004005600010.500001.2000012.60+PN0012345");
    // Two headers and five lines: ticket 18 has no lines and gets no file, yet it is marked so
    // that it does not stay pending.
    EXPECT_EQ(marcas("reserv3").count("SI"), 7);
}

TEST_F(Tiquets, ASecondOfTheSameNameWaitsUntilTheFirstIsFetched) {
    vender(17, day);
    vender(17, day, {{"seccion", "6"}}, {{{"secc", "6"}}});
    vender(18, day);
    const QString primero = "exporta/0310017.15A";
    for (int vez = 0; vez < 2; ++vez) {
        // The result is false while one ticket waits, but ticket 18 behind it still goes out.
        EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
        EXPECT_EQ(texto(primero).left(3), "H05");
        EXPECT_EQ(marcas("reserv3"), "SI,NO,SI|SI,NO,SI");
    }
    EXPECT_EQ(log().count("0310017.15A"), 1);
    removeFile(path(primero));
    // Putting the marks back to NO leaves a written file with an unmarked ticket; the next run
    // must accept that file as its own instead of waiting for it to be fetched.
    for (const char* marca : {"NO", "NO", "SI"}) {  // as after a kill
        EXPECT_TRUE(Zerbal_EnviaTiquetsPendientes());
        EXPECT_EQ(texto(primero).left(3), "H06");
        shop.execute("update cabecera set reserv3=? where seccion='6'", {marca});
        shop.execute("update tickets set reserv3=? where secc='6'", {marca});
    }
}

TEST_F(Tiquets, TwoThatSayTheSameAreTwo) {
    // With only the scale in the name both tickets want the same file, and their records are equal
    // because they hold no ticket number. Equal text alone must therefore not pass the second off
    // as sent.
    Parametros.PatronFicheroTiquets = "B";
    for (const int numero : {17, 18}) vender(numero, day);
    for (int vez = 0; vez < 2; ++vez) {
        EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
        EXPECT_EQ(marcas("reserv3"), "SI,NO|SI,NO");
    }
}

TEST_F(Tiquets, WhatIsNotWrittenStaysPending) {
    vender(17, day);
    placeMarker(path("exporta"));
    EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
    removeFile(path("exporta"));
    Estado.CierrePendiente = true;
    EXPECT_FALSE(Zerbal_EnviaTiquetsPendientes());
    EXPECT_FALSE(marcas("reserv3").contains("SI"));
}

TEST_F(Tiquets, SdfFilesGrowAndKeepTwoEarlierStates) {
    vender(1234, day, {{"importe", -12.345}, {"codcli", "77"}},
           {{{"units", -2}, {"amount", -3.5}, {"lincan", "1"}}, {{"reserv3", "??"}}});
    vender(99, day);
    vender(99, day, {}, {});  // its twin
    ASSERT_FALSE(ExportarTiquetsSdf().fallo);
    const QString cabeceras = texto("cabtqt.sdf");
    // The order is by number, not by entry, and -12.345 rounds away from zero to -1235.
    EXPECT_EQ(cabeceras,
              "00099        05000803010000012600905    00000000151030  \n"
              "00099        05000803010000012600905    00000000151030  \n"
              "01234        050008030100-0012350905    00000077151030  ");
    EXPECT_EQ(texto("tiquet.sdf"),
              "00151030  090500080009900301001234000105000000120000000012601\n"
              "00151030  0905000801234003010012340001050-00000002111-0003501");
    EXPECT_FALSE(hasMarker("cabtqt.bak"));

    Marcas.ModoUpper = true;
    vender(5, day, {{"codcli", "77"}});
    for (int vez = 0; vez < 2; ++vez) ExportarTiquetsSdf();
    // The first pass moves the old text to .bak and adds ticket 5; the second adds nothing but
    // shifts the files again, so the text from before ticket 5 is now in .old.
    EXPECT_EQ(texto("cabtqt.old"), cabeceras);
    EXPECT_EQ(texto("cabtqt.bak"), texto("cabtqt.sdf"));
    EXPECT_EQ(texto("cabtqt.sdf"), cabeceras + "\n00005        05000803010000012600905    00000000151030  ");
    // ModoUpper puts section 05 and plu 0056 where code 001234 stood.
    EXPECT_EQ(readTextLines(path("tiquet.sdf")).last().mid(28, 6), "050056");
}

TEST_F(Tiquets, VunaHasItsOwnForms) {
    Parametros.ExportFormatoFecha = 5;
    Parametros.ExportFormatoHora = 1;
    makeTemplate("vuna.txt", 5,
                 {{1, 10},
                  {2, 5},
                  {4, 3},
                  {9, 5},
                  {11, 3},
                  {15, 2},
                  {16, 2},
                  {22, 2},
                  {26, 3},
                  {27, 3},
                  {30, 1},
                  {29, 3}},
                 {SistemasPlantilla::Todos, "A", "B"});
    const QDate marzo(2024, 3, 5);
    vender(1018, day, {},
           {{{"amount", -3.5}, {"units", -5}, {"lincan", "1"}, {"porcentaje", 0.125}, {"cliente", "7"}}});
    vender(17, marzo, {}, {{{"cliente", "     "}, {"porcentaje", 0.375}}});
    // Number 1018 keeps its last three digits, the minus sign has a field of its own, and halves
    // go to the even digit: 0.375 gives 038, 0.125 gives 012.
    const QString deMarzo = "05/03/2024 09:05 017 01260 000 0     01     038   038";
    const QString todas = deMarzo + " / 15/10/2030 09:05 018 00350 005 -     01 007 012   012";
    for (int vez = 0; vez < 2; ++vez) {
        EXPECT_EQ(ExportarVunaPendientes().ficheros.size(), 1 - vez);
        EXPECT_EQ(file("vuna.txt"), todas);
    }
    // Asking for a day writes its tickets again although they were exported, and replaces the file
    // instead of adding to it.
    ExportarFichero_VUNA({}, marzo, true);
    EXPECT_EQ(file("vuna.txt"), deMarzo);

    Parametros.ExportRuta = path("gone");
    EXPECT_TRUE(ExportarFichero_VUNA({}, marzo, true).fallo);
    EXPECT_TRUE(log().contains("Error. File or Folder not Available : " + path("gone/vuna.txt")));
}

}  // namespace
