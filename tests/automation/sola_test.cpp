/*
 * Runs the program unattended and steers it from outside, through the clock, order files, signals,
 * plug-ins and files on the server. Sola adds ordenar and esperarMirada to TiendaSola; most tests
 * set the parameters and the clock, start the program and then wait for a pass or an effect.
 * Parameters are set before arrancar, and where nothing is expected to happen the test first waits
 * until the program has had its chance. EveryCentArrivesOnce takes its whole course from Semana
 * instead.
 */
#include "core/shop/pendientes.h"
#include "tests/automation/semana.h"
#include "tests/support/rar.h"
#include "tests/support/script.h"

namespace {

TEST_F(Semana, EveryCentArrivesOnce) {
    Parametros.EnvioContinuo = false;
    // Only the long outages reach the end of day: ftp on the first day and db on the third. That
    // is why each of the two errors is expected exactly once in seven days.
    vivir({{{{"db", "stop"}, {"ftp", "kill"}}, {}, {{"ftp", "stop"}, {"db", "kill"}}}});
    EXPECT_EQ(finesDeDia(), 7);
    EXPECT_EQ(dicho("Fin de día con errores: cabeceras.txt (FTP)"), 1);
    EXPECT_EQ(dicho("Fin de día con errores: Recogida de tiquets"), 1);
    EXPECT_EQ(enCarpeta(path("copias"), "*.mdb").size(), 7);
    // Being told to end is a normal close, so the status is 0.
    senal(SIGTERM);
    EXPECT_EQ(estadoFinal(), 0);
}

class Sola : public TiendaSola {
  protected:
    void ordenar(const QString& nombre, const QStringList& lineas = {}) {
        replaceTextLines(path("asorden/" + nombre), lineas);
    }
    // Who reads the orders looks at the hours too.
    void esperarMirada() {
        for (int vez = 0; vez < 2; ++vez) {
            ordenar("export.ord");
            esperar("a look", [&] { return !hasMarker("asorden/export.ord"); });
        }
        esperarPasadas(1);
    }
};

// End of day is set for 02:15 and the close for 02:55, times that are missing on the March night
// and come twice on the October night. Each must still happen once.
TEST_F(Sola, EachHourComesOnceWhenTheClockChanges) {
    Parametros.HoraRecogida = Parametros.HoraCierre = 2;
    Parametros.MinutoRecogida = 15;
    Parametros.MinutoCierre = 55;
    for (int noches = 0; const QDate dia : {QDate(2027, 3, 28), QDate(2027, 10, 31)}) {
        // Given in UTC, since the local time would be ambiguous or missing here.
        const auto aLas = [&](int hora, int minuto) { ponerHora({dia, {hora, minuto}, Qt::UTC}); };
        aLas(0, 5);
        arrancar();
        esperarMirada();
        EXPECT_EQ(finesDeDia(), noches);
        // Both hours have gone by unseen since 00:05 UTC, so the program has to catch up with the
        // end of day and then close.
        aLas(1, 2);  // 03:02 on the short night, the second 02:02 on the long one
        ASSERT_EQ(estadoFinal(), 0);
        EXPECT_EQ(finesDeDia(), ++noches);
        arrancar();
        // In October these are the second 02:15 and 02:55. The restarted program must know that
        // both are done.
        for (const int minuto : {15, 55}) {
            aLas(1, minuto);
            esperarMirada();
        }
        EXPECT_EQ(finesDeDia(), noches);
        EXPECT_EQ(dicho("Program Finished"), noches);
        matar();
    }
}

// The clock jumps from 20:00 past 23:59 to midnight. The end of day then runs on 4 May but must
// export the three sales of 3 May, and the archive is named after that day: 030527.
TEST_F(Sola, AnEndOfDayAfterMidnightExportsItsOwnDay) {
    const QDate dia(2027, 5, 3);
    Parametros.IntervaloRecepcion = "5    min";
    Parametros.HoraRecogida = 23;
    Parametros.MinutoRecogida = 59;
    ritmo = 1000;
    ponerHora(enMadrid(dia, 20));
    vender(3);
    arrancar();
    esperarPasadas(0);
    esperarFinDeDia([&] { ponerHora(enMadrid(dia.addDays(1), 0)); });
    EXPECT_EQ(readTextLines(path("cabeceras.txt")).size(), 3);
    EXPECT_EQ(enCarpeta(servidor, "*.zip"), QStringList("030527cabeceras.zip"));
}

TEST_F(Sola, OtherProgramsGiveOrders) {
    replaceText(path("etc/rota.fet"), "rota");
    ponerHora(enMadrid({2027, 5, 3}, 12));  // the scale's clock stays on summer time
    vender(2);
    // The waiting job is the same as the one the program is started with, so its first pass must
    // also settle it.
    AnotarPendiente({.que = "/01T"});
    arrancar({"/01T"});
    esperarPasadas(1);
    EXPECT_TRUE(hasMarker("envok.dat"));
    EXPECT_FALSE(hasMarker("pendientes.txt")) << "done, though the program goes on";
    // Only "rota", whose layout is broken, stays in the order. The blank line and the unknown name
    // are dropped, and cabeceras.txt is recognised despite the spaces around it.
    ordenar("export.ord", {"rota", "", "nada", " cabeceras.txt "});
    esperar("the order", [&] { return readTextLines(path("asorden/export.ord")) == QStringList("rota"); });
    EXPECT_TRUE(hasMarker("cabeceras.txt"));

    // Stopped while both orders are written, so that the program finds them together. The end of
    // day must be done before the close.
    senal(SIGSTOP);
    ordenar("gtotal.ord");
    ordenar("off.ord");
    senal(SIGCONT);
    EXPECT_EQ(estadoFinal(), 0);
    EXPECT_EQ(finesDeDia(), 1);

    arrancar();
    esperarPasadas(0);
    // Another way to end the program. The file has to be gone afterwards, or it could stop the
    // next start as well.
    placeMarker(path("killtessel"));
    EXPECT_EQ(estadoFinal(), 0);
    EXPECT_FALSE(hasMarker("killtessel"));

    placeMarker(path("sal.txt"));
    EXPECT_EQ(run("TesselQN", {"/01EZ"}), 0);
    EXPECT_EQ(enCarpeta(folder.path(), "env*.dat"), QStringList());
}

// Changes must outlast a stopped database and a kill: the price 4 is set during the outage and
// arrives only after a restart.
TEST_F(Sola, WhatWaitsReachesTheScaleWhateverHoldsItUp) {
    Parametros.EnvioContinuo = Parametros.EnlaceZerbal = false;
    makeBigShop({.articles = 3, .families = 1, .sellers = 1, .customers = 1, .tickets = 0});
    // Writes the same number as the article's price and the customer's name, so one text such as
    // "3,3" shows that both have arrived.
    const auto poner = [](int precio) {
        const Database tienda = Database::open(Rutas.RutaBaseDatos);
        tienda.execute("update articulo set euros=?,tran_plu='-' where codigo=2", {precio});
        tienda.execute("update cliente set nom_cli=?,tran_cli='-'", {precio});
    };
    const auto esperarEnBalanza = [&](const QString& precio) {
        esperar("the price", [&] {
            return enBalanza(
                       "select concat(round(price),',',(select name from customers where code=1))"
                       " from items where code=2") == precio + ',' + precio;
        });
    };
    arrancar();
    poner(3);
    esperarEnBalanza("3");

    atScale({"bench", "stop", "db"});
    poner(4);
    // Lets the outage set in before connections are counted.
    esperarPasadas(2);
    const QString conectando = LeerTextoIdioma(Txt::Conectando);
    const qsizetype conexiones = dicho(conectando), antes = pasadas();
    // Limits how often the program knocks at a dead scale: five passes allow 3 * (5 + 1) = 18
    // attempts, the extra one for a pass under way at the edges.
    esperarPasadas(5);
    // One for the tickets, two for the changes.
    EXPECT_LE(dicho(conectando) - conexiones, 3 * (pasadas() - antes + 1));
    matar();
    atScale({"bench", "start", "db"});
    arrancar();
    esperarEnBalanza("4");
}

TEST_F(Sola, ThePluginRunsOnceADayFromItsTimeOn) {
    const QDate dia(2027, 5, 3);
    // The script adds a line to veces only when it is called to START, and answers every call. One
    // line break in that file therefore means one run.
    replaceText(
        path("tesplugin"),
        "#!/bin/sh\ngrep -q START dirtmpvekta/mastercall && echo >> veces\necho > dirtmpvekta/plugincall\n");
    QFile::setPermissions(path("tesplugin"), QFile::ReadOwner | QFile::ExeOwner);
    replaceTextLines(path("etc/autoplugin.prog"), {"10", "30", "orden"});
    ritmo = 1000;
    ponerHora(enMadrid(dia, 9, 45));
    arrancar();
    esperarMirada();
    EXPECT_FALSE(hasMarker("veces"));
    // Well after 10:30, to show that a missed minute does not cost the day's run. The day is then
    // noted in a file named 270503.
    ponerHora(enMadrid(dia, 11, 15));
    esperar("the plug-in", [&] { return hasMarker("veces"); });
    esperarPasadas(3);
    EXPECT_EQ(readText(path("veces")), "\n");
    EXPECT_TRUE(hasMarker("etc/autoplugin.270503"));
}

TEST_F(Sola, APluginThatStaysHoldsNeitherEndOfDayNorClose) {
    // Answers the TEST call and then stays, removing further calls without replying, until
    // masterend appears. The answer is moved into place so that it is never read half written.
    // Deleting dentro ends the loop too.
    makeScript(path("tesplugin"),
               "cd dirtmpvekta\n"
               "grep -q TEST mastercall && echo 'X#Q#R' >p && mv p plugincall && exit\n"
               "touch ../dentro\n"
               "until [ -f masterend ] || [ ! -f ../dentro ]; do rm -f mastercall; sleep 0.05; done\n");
    replaceTextLines(path("etc/autoplugin.prog"), {"0", "0", "orden"});
    arrancar();
    esperar("the plug-in", [&] { return hasMarker("dentro"); });
    esperarFinDeDia([&] { ordenar("gtotal.ord"); });
    ordenar("off.ord");
    EXPECT_EQ(estadoFinal(), 0);
    EXPECT_TRUE(hasMarker("dirtmpvekta/masterend"));
}

// Article prices wait in three places: a local file, a file on the server and one inside an
// archive. The result 1.01,2.02,3.03 needs all three: had one replaced another unread, a price
// would be missing.
TEST_F(Sola, ArchivesBringDataFilesAndReplaceNothingThatWaits) {
    makeBigShop({.articles = 3, .families = 1, .sellers = 1, .customers = 1, .tickets = 0});
    writeImportFile("artcon.dat", "COD:6 PRC:6", {"1|101", "2|102"});
    replaceText(servidor + "artcon.dat", "000002000202\r\n");
    replaceFile(servidor + "artcon.rar", rarArchive(rarEntry("ARTCON.DAT", "000003000303\r\n")));
    // The archive brings a file of the same name that is no data file. The local one must keep its
    // "true", and the archive is set aside with .err.
    replaceText(path("end_day.bat"), "true");
    replaceFile(servidor + "fampos.rar", rarArchive(rarEntry("end_day.bat", "false")));
    replaceFile(servidor + "venpos.rar", "no archive");
    // Text that no layout can read must not block the name: the server's next file takes its
    // place.
    Parametros.FicheroZerbal = "propio.dat";
    replaceText(path("propio.dat"), "without a layout");
    replaceText(servidor + "propio.dat", "the next one");
    arrancar();
    esperarPasadas(3);
    EXPECT_EQ(enBalanza("select group_concat(price order by code) from items where code between 1 and 3"),
              "1.01,2.02,3.03");
    EXPECT_EQ(readText(path("end_day.bat")), "true");
    EXPECT_EQ(enCarpeta(folder.path(), "*.rar*"), (QStringList{"fampos.rar.err", "venpos.rar.err"}));
    EXPECT_EQ(readText(path("propio.dat")), "the next one");
}

}  // namespace
