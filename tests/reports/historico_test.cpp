/*
 * Checks that sales moved to a month's file can be looked at there and brought back with nothing
 * lost or doubled. The usual path is llenar() or vender(), then archivar(), then enElMes() to view
 * the month or pulsar("CmdRestore") to bring it back. ventas() turns the rows of one or more
 * databases into a sorted list, and comparing that list before and after is the proof. The harder
 * cases damage the file, fill the disk or stop the restore halfway.
 */
#include "database/archive/historico.h"

#include <QThread>

#include "archiver/traspaso.h"
#include "database/create/basehistorico.h"
#include "platform/data/scan.h"
#include "reports/history/meses.h"
#include "tests/reports/mostrador.h"
#include "tests/support/bigshop.h"
#include "tests/support/content.h"
#include "tests/support/otherprogram.h"
#include "tests/support/smalldisk.h"

namespace {

class Historia : public OnSmallDisk, public ConTiquets {
  protected:
    // Where the folder is missing, MostrarHistorico() only tells that there are no historical
    // data.
    Historia() { makeFolder(CarpetaHistorico()); }

    void llenar(int tiquets) {
        // Ten days up to 20 March stay within one month, so a single file, 202403.mdb, takes them
        // all.
        makeBigShop({.articles = 20, .tickets = tiquets, .days = 10, .lastDay = QDate(2024, 3, 20)});
    }
    // A failed ASSERT leaves only this function; the calling test goes on.
    void archivar() { ASSERT_EQ(TraspasarHist(true), ResultadoHist::Hecho); }

    static QTreeWidgetItem& raiz() {
        return *form<fechaHistorico>().get<QTreeWidget>("tvwBck").topLevelItem(0);
    }
    static void pulsar(const char* boton) {
        form<fechaHistorico>().show();
        // The buttons work on the current node, here the first month of the tree.
        raiz().treeWidget()->setCurrentItem(raiz().child(0));
        click(form<fechaHistorico>().button(boton));
    }
    // The click on cmdth comes back only when the month's window is closed, so the checks must run
    // from a timer while it is open. Escape then closes the window and lets pulsar() return.
    static void enElMes(std::function<void()> mirar) {
        const auto cerrar = [mirar] {
            EXPECT_TRUE(ventana().isEnabled());
            mirar();
            press(ventana(), Qt::Key_Escape);
        };
        QTimer reloj;
        reloj.callOnTimeout([&] {
            if (!isLoaded<FrmConsultaTiquets>() || !form<FrmConsultaTiquets>().isVisible()) return;
            // Stopped before the checks, because they may run events themselves and the timer
            // would start them a second time.
            reloj.stop();
            cerrar();
        });
        reloj.start(1);
        pulsar("cmdth");
    }

    // Every value of every row of sales in these files. No header may be without its lines.
    static QStringList ventas(const QStringList& ficheros) {
        QStringList filas;
        for (const QString& fichero : ficheros) {
            const Database base = Database::open(fichero);
            // sum() over no rows is null while count(*) is 0; ifnull makes an emptied file pass.
            EXPECT_EQ(content(base, "select ifnull(sum(numlin),0) from cabecera"),
                      content(base, "select count(*) from tickets"));
            for (const QString tabla :
                 {"cabecera", "tickets", "gtarti", "gthora", "gtInfVen", "gtsecs", "gtvend"})
                for (const Values& valores : Scan(base, "select * from " + tabla)) {
                    filas += tabla;
                    // The mark tells apart what text alone would not: the number 5 gives |5, the
                    // text 5 gives "5, and null gives a question mark.
                    for (const Value& valor : valores)
                        filas.last() += (valor.isNull() ? u'?' : valor.isText() ? u'"' : u'|') + valor.text();
                }
        }
        // Sorted, the list does not depend on the order of rows or files, yet a doubled row still
        // stands in it twice.
        filas.sort();
        return filas;
    }

    const QString tienda = Rutas.RutaBaseDatos, mes = path("S/202403.mdb");
};

TEST_F(Historia, DamageThatNoQueryMeetsIsToldToo) {
    llenar(20);
    archivar();
    {
        const Database base = Database::open(mes);
        base.execute("pragma writable_schema=1");
        // The table still reads well without its index entries, so no query fails. Only a check of
        // the whole file finds index pages that belong to nothing.
        base.execute("delete from sqlite_master where type='index' and lower(tbl_name)='tickets'");
    }
    enElMes([] {});
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(person.messages[0].text.contains("202403.mdb"));
}

TEST_F(Historia, TheTreeHasTheFoldersDatabases) {
    for (const char* nombre : {"202606.mdb", "202605.mdb", "202605.mdb-journal", "copia.mdb"})
        placeMarker(path("S/") + nombre);
    QStringList nodos;
    for (int i = 0; i < raiz().childCount(); ++i) nodos += raiz().child(i)->text(0);
    EXPECT_EQ(nodos.join(u'|'), "Mayo - 2026|Junio - 2026|copia.mdb");
    form<fechaHistorico>().show();
    // Nobody has chosen a month, so the button does nothing and tells nothing.
    click(form<fechaHistorico>().button("CmdRestore"));
    EXPECT_EQ(avisos(), "");

    QDir(path("S")).removeRecursively();
    MostrarHistorico();
    EXPECT_EQ(avisos(), "No existen datos históricos.");
}

TEST_F(Historia, AMonthReadsAsItDidInTheShopAndComesBackWhole) {
    llenar(60);
    const auto visto = [&] {
        elegir(Desde, "Todos");
        QList<int> todas(38);
        std::iota(todas.begin(), todas.end(), 1);
        press(lista(), Qt::Key_End);
        press(lista(), Qt::Key_Return);
        return informe() << celdas(todas) << celdas(todas.first(11), "Detalle");
    };
    const QStringList antes = ventas({tienda}), enTienda = visto();
    ventana().unload();
    archivar();
    // Empties the customers in the month's file. The window must still show the same names, so
    // they cannot come from there.
    Database::open(mes).execute("delete from cliente");
    enElMes([&] { EXPECT_TRUE(visto() == enTienda); });
    EXPECT_FALSE(hasMarker("ht.txt"));
    // Once the month is closed the window reads the shop again, which archiving has emptied.
    EXPECT_EQ(lista().count(), 0);

    pulsar("CmdRestore");
    EXPECT_EQ(avisos(), "Restore OK!");
    EXPECT_TRUE(ventas({tienda}) == antes);
    EXPECT_TRUE(ventas({mes}).isEmpty());
}

TEST_F(Historia, AnOlderMonthIsListedAndATableThatTheShopLacksStays) {
    // d_fecha decides the month: the text in fecha keeps its default of 2026, yet the ticket goes
    // to 202403.mdb.
    vender({{"d_fecha", QDate(2024, 3, 2)}, {"base5", 3}});
    archivar();
    {
        const Database viejo = Database::open(mes);
        for (const char* columna : {"base5", "por5", "imp5"}) dropColumn(viejo, "cabecera", columna);
        viejo.execute("create table ajena as select 1 uno");
    }
    enElMes([] { EXPECT_EQ(celdas({3, 34, 35, 36}), "1|0,00|0|0"); });
    pulsar("CmdRestore");
    EXPECT_EQ(avisos(), "No Restore...3078 --> no such table: ajena");
    // The ticket came back although one table could not: the failure of ajena does not undo the
    // others.
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "1");
}

TEST_F(Historia, WhatWasCollectedMeanwhileCountsBesideTheMonth) {
    Parametros.UsarFichasVacuno = true;
    // The first round is archived and the second stays in the shop, so the restore meets rows
    // already there. Afterwards there are 2 tickets, and 1.5 + 1.5 gives 3.
    for (int vez = 0; vez < 2; ++vez) {
        vender();
        shop.execute("insert into gtarti(fecha,pesetas) values('2026-03-02',1.5)");
        shop.execute("insert into gtvacuno(fecha,lpeso) values('02/03/26',?)", {vez});
        if (vez == 0) archivar();
    }
    QHash<QString, int> vueltas;
    ASSERT_FALSE(RestaurarMes(path("S/202603.mdb"),
                              [&](const QString& tabla, int filas) { vueltas[tabla.toLower()] = filas; }));
    EXPECT_EQ(vueltas["gtvacuno"], 1);
    EXPECT_EQ(content(shop, "select (select count(*) from cabecera),(select sum(pesetas) from gtarti)"),
              "2|3");
}

TEST_F(Historia, ADamagedMonthIsTold) {
    replaceText(mes, QString(5000, u'x'));
    enElMes([] { EXPECT_EQ(lista().count(), 0); });
    EXPECT_EQ(person.messages.size(), 2) << "by the check of the file, and by the query";
    EXPECT_TRUE(avisos().contains("202403.mdb"));
    pulsar("CmdRestore");
    EXPECT_TRUE(avisos().startsWith("No Restore...3343 --> "));
    EXPECT_TRUE(form<fechaHistorico>().isEnabled());
    // SQLite takes a file of no bytes for an empty database, so this needs to be noticed in
    // another way than the text above.
    placeMarker(mes);
    pulsar("CmdRestore");
    EXPECT_TRUE(avisos().startsWith("No Restore...3343 --> ")) << "cut off to nothing";
}

TEST_F(Historia, AFullDiskLosesAndDoublesNothing) {
    llenar(600);
    const QStringList antes = ventas({tienda});
    archivar();
    // Gives the pages freed by archiving back to the disk. Otherwise the returning rows would fit
    // into them and the restore would not need the room that is missing.
    shop.execute("vacuum");
    for (const int libres : {0, 100'000, 400'000}) {
        disk.fill(libres);
        pulsar("CmdRestore");
        disk.makeRoom();
        EXPECT_TRUE(avisos().startsWith("No Restore...")) << libres;
        // Shop and month are read together, since the rows may be in either as long as they are
        // there once.
        EXPECT_TRUE(ventas({tienda, mes}) == antes) << libres;
    }
    pulsar("CmdRestore");
    EXPECT_TRUE(ventas({tienda}) == antes);
}

TEST_F(Historia, AKillLosesAndDoublesNothing) {
    llenar(1000);
    const QStringList antes = ventas({tienda});
    shop.close();
    const auto restaurar = [&] { return RestaurarMes(mes, [](const QString&, int) {}); };
    archivar();
    QElapsedTimer reloj;
    reloj.start();
    ASSERT_FALSE(restaurar());
    // In microseconds, as usleep() wants them. If the whole restore takes 50000, the third round
    // stops it after 15000.
    const qint64 entera = reloj.nsecsElapsed() / 1000;
    for (int momento = 1; momento <= 10; ++momento) {
        // Sends back to the month whatever the round before had restored, so each round starts
        // from the same state.
        archivar();
        OtherProgram otro([&](auto listo) {
            listo();
            restaurar();
        });
        QThread::usleep(ulong(entera * momento / 10));
        otro.stop();
        EXPECT_TRUE(ventas({tienda, mes}) == antes) << momento;
    }
    ASSERT_FALSE(restaurar());
    EXPECT_TRUE(ventas({tienda}) == antes);
}

}  // namespace
