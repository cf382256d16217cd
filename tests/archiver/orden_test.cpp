/*
 * Tests how sales are moved from the shop's database into month files by dupliva, both when the
 * tests order it directly and when the main program starts it. An order is written with pedir and
 * depends on the settings file, the database path and the folder S. The measure throughout is that
 * a ticket is neither lost nor doubled: ventas gathers the sales of all files and must give the
 * same list before and after, however a run was refused, killed or hindered.
 */
#include "archiver/orden.h"

#include <QRandomGenerator>
#include <QScopeGuard>

#include "platform/data/filecare.h"
#include "tests/archiver/ventas.h"
#include "tests/support/bigshop.h"
#include "tests/support/shop.h"
#include "tests/support/smalldisk.h"

TEST_F(ConArchivador, ABadRequestIsRefusedAndTouchesNothing) {
    makeShop().execute("insert into cabecera(d_fecha) values('2024-01-10')");
    // Reads the settings file, lets the caller change its lines and writes it back, so that a case
    // can damage exactly one thing.
    const auto parametros = [](const std::function<void(QStringList&)>& cambiar) {
        QStringList lineas = readTextLines(Rutas.RutaParametros);
        cambiar(lineas);
        replaceTextLines(Rutas.RutaParametros, lineas);
    };
    const auto alargar = [&](int deMas) {
        parametros([&](QStringList& lineas) { lineas += QStringList(deMas, "0"); });
    };
    const char* const ajeno = "Este programa sólo puede ser ejecutado desde TesselQN";
    // Each case spoils one part of an otherwise good order and names the message it must bring.
    // The name of the order may differ in case, as the end of the test shows, but not by a
    // trailing blank, and the database must be the shop's own with its full path.
    const std::pair<std::function<void()>, QString> casos[] = {
        {[&] { removeFile(path("fifo")); }, "This program must be executed by TesselQN"},
        {[&] { replaceTextLines(path("fifo"), readTextLines(path("fifo")).first(6)); }, ajeno},
        {[&] { pedir("procsiosi "); }, ajeno},
        {[&] { pedir("procsiosi", "dbasevekta.mdb"); }, ajeno},
        {[&] { pedir("procsiosi", path("otra.mdb")); }, ajeno},
        {[&] { pedir("procsiosi", path("nada/otra.mdb")); }, path("nada/S: No such file or directory")},
        {[&] { removeFile(Rutas.RutaParametros); }, "Error accediendo a rarozuvidad.ini"},
        {[&] { alargar(5); }, ajeno},
        {[&] { parametros([](QStringList& lineas) { lineas.resize(5); }); }, ajeno},
        {[&] { parametros([](QStringList& lineas) { lineas[76] = "40000"; }); }, ajeno},
    };
    for (const auto& [estropear, mensaje] : casos) {
        SCOPED_TRACE(person.messages.size());
        // Settings and order are written anew before the damage, so no case inherits that of the
        // one before.
        conservar(5);
        pedir("procsiosi");
        estropear();
        replaceText(path("registro.txt"), "ayer");
        EXPECT_EQ(run("dupliva"), 1);
        // An old report must not pass for the answer to this order: it is either gone or written
        // over.
        EXPECT_FALSE(hasMarker("registro.txt") && readText(path("registro.txt")).contains("ayer"));
        EXPECT_EQ(ProcesarOrdenHistorico(), ResultadoHist::Detenido);
        EXPECT_EQ(person.messages.last().text, mensaje);
        // Puts the shop's own path back, whatever the order has named, for the cases that follow.
        Rutas.RutaBaseDatos = path("dbasevekta.mdb");
        // Only the shop's database is there, so no month was begun.
        EXPECT_EQ(ficheros().size(), 1);
        EXPECT_FALSE(hasMarker("otra.mdb"));
    }

    conservar(5);
    // Four extra lines in the settings are still accepted, while five were refused above. The path
    // may also come with backslashes.
    alargar(4);
    pedir("ProcSiOsi", QString(Rutas.RutaBaseDatos).replace(u'/', u'\\'));
    EXPECT_EQ(run("dupliva"), 0);
    EXPECT_EQ(enMes("202401", "select count(*) from cabecera"), "1");
}

TEST_F(ConArchivador, OnAScreenNoBoxHoldsAnAutomaticStart) {
    makeShop().execute("insert into cabecera(d_fecha) values('2024-01-10')");
    Parametros.RecepcionContinua = true;
    Parametros.IntervaloRecepcion = "2    sec";
    conservar(5);
    ASSERT_TRUE(QFile::link(path("disco/S"), path("S")));  // not mounted
    // Holds the former platform and sets it again at the end of the test, even if a check stops it
    // early.
    const auto restore =
        qScopeGuard([former = qgetenv("QT_QPA_PLATFORM")] { qputenv("QT_QPA_PLATFORM", former); });
    qputenv("QT_QPA_PLATFORM", "vnc:port=0");  // a screen that needs no server
    const auto registro = [&] {
        return hasMarker("logtessel.txt") ? readText(path("logtessel.txt")) : QString();
    };
    // With a screen the program would stay open, so it is killed as soon as the log shows the
    // collecting. Getting there proves that the failed archiving did not wait for somebody to
    // close a box.
    EXPECT_TRUE(killWhen("TesselQN", {}, [&] { return registro().contains("Qb_RecogerTotales"); }));
    EXPECT_TRUE(registro().contains(path("S") + " -> " + path("disco/S")));

    // Now the link leads somewhere, and the same archiving succeeds.
    makeFolder(path("disco"));
    makeFolder(path("disco/S"));
    pedir("procTotalHistorico");
    EXPECT_EQ(run("dupliva"), 0) << "with its progress window";
    EXPECT_EQ(enMes("202401", "select count(*) from cabecera"), "1");
}

// Sixty days of sales, of which the shop keeps today's and the nine before.
class Manana : public ConArchivador {
  protected:
    void SetUp() override {
        makeBigShop({.articles = 20, .tickets = 300, .days = 60, .lastDay = QDate::currentDate()});
        // One ticket is far too old to be archived and has no lines. It must stay in the shop and
        // is left out where tickets and lines are compared.
        Database::open(Rutas.RutaBaseDatos).execute("insert into cabecera(d_fecha) values('1999-12-31')");
        ASSERT_EQ(run("TesselQN"), 0);
        // Taken before any number of days to keep is set, so it is the full list that later runs
        // are compared with.
        antes = ventas();
        conservar(10);
    }

    void arrancarYTerminar() {
        EXPECT_EQ(run("TesselQN"), 0);
        // 300 tickets over 60 days make 5 a day. The ten days kept hold 50, and the one from 1999
        // makes 51.
        EXPECT_EQ(enTienda("select count(*) from cabecera"),
                  "51");  // with the one that is too old to archive
        EXPECT_TRUE(ventas() == antes);
    }

    QStringList antes;
};

TEST_F(Manana, AKillLeavesEachTicketWholeInOneFile) {
    copyDatabase(Rutas.RutaBaseDatos, path("copia.mdb"));
    pedir("procTotalHistorico");
    QElapsedTimer reloj;
    reloj.start();
    ASSERT_EQ(run("dupliva"), 0);
    // The time of one undisturbed run is the range from which the moments of the kills are drawn.
    const qint64 entero = reloj.elapsed();
    for (int vez = 0; vez < 20; ++vez) {
        // Every round starts from the same state: no months, and the shop with all its sales.
        QDir(path("S")).removeRecursively();
        copyDatabase(path("copia.mdb"), Rutas.RutaBaseDatos);
        const qint64 momento = QRandomGenerator::global()->bounded(entero);
        SCOPED_TRACE(momento);
        killAfter("dupliva", {}, momento);
        ASSERT_TRUE(ventas() == antes);
        // Each ticket has three lines, so three times the tickets less the lines is 0 in every
        // file. A ticket whose lines had stayed in another file would show here, even if the
        // overall list still agreed.
        for (const QString& fichero : ficheros())
            EXPECT_EQ(content(Database::open(fichero),
                              "select 3*count(*)-(select count(*) from tickets) from cabecera where "
                              "d_fecha>'2000-01-01'"),
                      "0");
        ASSERT_EQ(run("dupliva"), 0);
        ASSERT_TRUE(ventas() == antes);
    }
    arrancarYTerminar();
}

TEST_F(Manana, WhatCannotBeArchivedIsNotPurgedAndTheLogSaysWhy) {
    const SmallDisk disco(path("S"));
    // The first of the sixty days is 59 days back, and its month is the first obstacle the
    // archiving meets.
    const QString mes = FicheroDelMes(QDate::currentDate().addDays(-59));
    const QByteArray carpeta = QFile::encodeName(path("S"));
    const auto proteger = [&] {
        // Two calls are needed: Linux ignores the read-only flag when a bind mount is made and
        // applies it only when it is mounted again.
        for (const int modo : {0, MS_REMOUNT | MS_RDONLY})
            ASSERT_EQ(mount(carpeta.data(), carpeta.data(), nullptr, MS_BIND | modo, nullptr), 0);
    };
    // Each case has its way to hinder the archiving, the way to undo it and a word that the logged
    // error must contain.
    const struct {
        std::function<void()> estropear, arreglar;
        const char* causa;
    } casos[] = {
        {proteger, [&] { umount(carpeta.data()); }, ".mdb"},
        {[&] { makeFolder(mes); }, [&] { QDir().rmdir(mes); }, "carpeta"},
        {[&] { replaceText(mes, QString(2000, u'x')); }, [&] { removeFile(mes); }, "not a database"},
        {[&] { disco.fill(); }, [&] { disco.makeRoom(); }, "full"},
        {[&] { disco.fill(140'000); }, [&] { disco.makeRoom(); },
         "full"},  // the month is made, but not filled
    };
    for (const auto& caso : casos) {
        SCOPED_TRACE(caso.causa);
        // The log starts empty for each case, so an error found in it belongs to this one.
        removeFile(path("logtessel.txt"));
        caso.estropear();
        EXPECT_EQ(run("TesselQN"), 0);
        caso.arreglar();
        // Without an error line this is an empty text, and the check for the cause fails.
        const QString error = readTextLines(path("registro.txt")).filter("Error en").value(0);
        EXPECT_TRUE(error.contains(caso.causa)) << qPrintable(error);
        EXPECT_TRUE(readText(path("logtessel.txt")).contains(error));
        // Whatever could not be written to a month must still be in the shop.
        EXPECT_TRUE(ventas() == antes);
    }
    arrancarYTerminar();
}
