/*
 * Checks how sales move from the shop's database into one file per month in folder S: which rows
 * go, what the months then hold, what the log tells, and what happens when a month refuses rows,
 * is damaged or is locked. A test puts rows in the shop, runs TraspasarHist and then looks at both
 * sides, since a sale must end up in exactly one place. The result tells whether the work was
 * done, rows stayed behind or the run stopped.
 */
#include "archiver/traspaso.h"

#include "database/create/basehistorico.h"
#include "platform/data/filecare.h"
#include "tests/archiver/ventas.h"
#include "tests/support/bigshop.h"
#include "tests/support/shop.h"

class Traspaso : public ConArchivador {
  protected:
    Traspaso() { makeFolder(path("S")); }

    ResultadoHist archivarHasta(QDate dia, const AvanceHist& avance = doesNothing) {
        // The limit is given as days kept back from today, so a fixed date has to be turned into
        // that count. The day itself still moves.
        Parametros.DiasTotales = int(dia.daysTo(QDate::currentDate()));
        return TraspasarHist(false, avance);
    }
    // The number is '1' each time, so two sales with the same date are equal in all that is
    // written here, and both still have to arrive.
    void vender(const char* dia) {
        shop.execute("insert into cabecera(nume,d_fecha) values('1',?)", {dia});
        shop.execute("insert into tickets(nume,d_fecha,cliente) values('1',?,'sin número')", {dia});
    }
    QString registro() const { return readText(path("registro.txt")); }

    Database shop = makeShop();
};

TEST_F(Traspaso, RowsGoToTheirMonthsAndTheLogTellsEachTable) {
    // Dates from 2000-01-01 to the end of 2024-03-15 move. The last second of that day goes, while
    // 1999-12-31, 2024-03-16 and the heading without a date below stay in the shop.
    for (const char* dia :
         {"1999-12-31", "2023-01-05", "2024-01-31", "2024-01-31", "2024-03-15 23:59:59", "2024-03-16"})
        vender(dia);
    shop.execute("insert into cabecera(nume) values('2')");
    shop.execute("insert into gtvend(fecha) values('2024-02-29')");
    // These dates are text with the day first, and one is no date at all. Only 02/01/2024 moves,
    // to January.
    shop.execute("insert into gtvacuno(fecha) values('02/01/2024'),('16/03/2024'),('ayer')");
    shop.execute("insert into cliente(cod_cli,nom_cli) values(7,'Ana')");
    Parametros.UsarFichasVacuno = true;
    QList<int> pasos;
    const auto avance = [&](int paso, int ultimo, const QString&) {
        EXPECT_EQ(ultimo, 11);
        // A step can be told more than once, so it is noted at its first call only.
        if (!pasos.contains(paso)) pasos += paso;
    };
    ASSERT_EQ(archivarHasta({2024, 3, 15}, avance), ResultadoHist::Hecho);

    EXPECT_EQ(pasos, QList<int>({0, 3, 4, 5, 6, 7, 8, 10, 11}));
    EXPECT_EQ(meses().join(u' '), "202301.mdb 202401.mdb 202402.mdb 202403.mdb");
    const QString cuentas =
        "select (select count(*) from cabecera),(select count(*) from tickets),(select count(*) from gtvend),"
        "(select count(*) from gtvacuno),(select count(*) from cliente)";
    EXPECT_EQ(enMes("202301", cuentas), "1|1|0|0|0");
    EXPECT_EQ(enMes("202401", cuentas), "2|2|0|1|0");
    EXPECT_EQ(enMes("202402", cuentas), "0|0|1|0|0");
    // The customers are copied, not moved: they stand in the last month and in the shop as well.
    EXPECT_EQ(enMes("202403", cuentas), "1|1|0|0|1");
    // The headings left are those of 1999, of 2024-03-16 and the undated one; the tickets left are
    // the first two of these; in gtvacuno 16/03/2024 and 'ayer' remain.
    EXPECT_EQ(enTienda(cuentas), "3|2|0|2|1");

    const auto seleccion = [](const char* tabla, const char* fecha) {
        return u"SELECT * FROM %1 WHERE %2 >= #01/01/2000# AND %2 <= #03/15/2024# ORDER BY %2"_qs.arg(tabla,
                                                                                                      fecha);
    };
    // A count follows a query on sales only where rows moved. Four headings went: one of
    // 2023-01-05, two of 2024-01-31 and one of 2024-03-15.
    const QString una = "número de registros:000001", cuatro = "número de registros:000004";
    EXPECT_EQ(
        readTextLines(path("registro.txt")),
        QStringList(
            {seleccion("cabecera", "D_FECHA"), cuatro, seleccion("gtarti", "FECHA"),
             seleccion("gthora", "FECHA"), seleccion("gtInfVen", "FECHA"), seleccion("gtsecs", "FECHA"),
             seleccion("gtvend", "FECHA"), una, seleccion("tickets", "D_FECHA"), cuatro,
             "SELECT * FROM cliente", una,
             "SELECT * FROM GTVacuno WHERE FECHA>= #01/01/2000# AND FECHA<= #03/15/2024# ORDER BY FECHA",
             una}));

    // Without tickets the customers follow the last table that moved, in place of the earlier copy.
    shop.execute("update cliente set nom_cli='Eva'");
    shop.execute("insert into gtsecs(fecha) values('2024-03-01')");
    ASSERT_EQ(archivarHasta({2024, 3, 15}), ResultadoHist::Hecho);
    // A single row shows that the old copy was replaced and not added to.
    EXPECT_EQ(enMes("202403", "select cod_cli,nom_cli from cliente"), "7|Eva");
}

TEST_F(Traspaso, AMonthHasTheShopsTablesOfSales) {
    for (const bool vacuno : {false, true}) {
        CrearBaseHist(path("mes.mdb"), vacuno);
        const Database mes = Database::open(path("mes.mdb"));
        QStringList tablas;
        for (const QString& tabla : mes.tables())
            tablas += u"%1 %2"_qs.arg(tabla).arg(mes.columns(tabla).size());
        EXPECT_EQ(
            tablas.join(", "),
            u"cabecera 51, tickets 35, gtsecs 13, gtvend 20, gtarti 20, gtInfVen 19, gthora 18, %1Cliente 6"_qs
                .arg(vacuno ? "GTVacuno 12, " : ""));
        EXPECT_EQ(mes.columns("gthora")[1].type, ColumnType::Text);
        EXPECT_EQ(mes.execute("insert into cabecera(factura) values('')"), 1);
        // SQLite may add unique indexes of its own for keys, so only the others are compared with
        // the shop's definition.
        EXPECT_EQ(mes.value("select count(*) from pragma_index_list('cabecera') where not [unique]"),
                  Value(int(shopTable("cabecera").indexes.size())));
    }
}

TEST_F(Traspaso, WhatAMonthRefusesStaysAndTheRestGoesOn) {
    CrearBaseHist(path("S/202401.mdb"));
    // Without this table January can't take its tickets, and the headings and totals of that month
    // must then stay behind too. February isn't affected.
    Database::open(path("S/202401.mdb")).dropTable("tickets");
    vender("2024-01-10");
    vender("2024-02-10");
    // A column beyond the shop's usual ones still has to reach the month with its value.
    shop.addColumn("gtvend", {"propina", ColumnType::Double});
    shop.execute("insert into gtvend(fecha,propina) values('2024-01-10',1.5),('2024-02-10',2.5)");
    shop.execute("insert into gtvacuno(fecha) values('10/01/2024')");
    Parametros.UsarFichasVacuno = true;

    EXPECT_EQ(TraspasarHist(true), ResultadoHist::QuedanFilas);
    EXPECT_EQ(enTienda("select d_fecha from cabecera union all select d_fecha from tickets union all "
                       "select fecha from gtvend"),
              "2024-01-10 / 2024-01-10 / 2024-01-10");
    // Zero shows that nothing of the failed month was kept; otherwise its rows would exist on both
    // sides.
    EXPECT_EQ(enMes("202401", "select (select count(*) from cabecera)+(select count(*) from gtvend)"), "0");
    EXPECT_EQ(enMes("202402", "select propina from gtvend"), "2.5");
    EXPECT_EQ(enTienda("select count(*) from gtvacuno"), "1");
    EXPECT_TRUE(
        registro().contains("Error en cabecera, gtvend, tickets, mes 202401: no such table: tickets"));
    EXPECT_TRUE(registro().contains("Error en GTVacuno, mes 202401: "));
}

TEST_F(Traspaso, NoSaleGoesIntoADamagedMonth) {
    for (int i = 0; i < 300; ++i) vender("2024-01-10");
    ASSERT_EQ(TraspasarHist(true), ResultadoHist::Hecho);
    // A full page of tickets, which adding to the table doesn't touch.
    QByteArray mes = readFile(path("S/202401.mdb"));
    const qsizetype pagina = enMes("202401", "pragma page_size").toInt();
    // Looks for the text at least one page after its first place, rounds down to the start of that
    // page and clears eight bytes from offset 8. With pages of 4096 and a hit at 9000 the page
    // starts at 8192, so bytes 8200 to 8207 are cleared.
    mes.replace(mes.indexOf("sin número", mes.indexOf("sin número") + pagina) / pagina * pagina + 8, 8,
                QByteArray(8, 0));
    replaceFile(path("S/202401.mdb"), mes);

    vender("2024-01-11");
    EXPECT_EQ(TraspasarHist(true), ResultadoHist::Detenido);
    EXPECT_EQ(enTienda("select count(*) from tickets"), "1");
    EXPECT_TRUE(registro().contains("mes 202401: "));
    // Byte for byte the same: the stopped run left nothing of the new sale in the month.
    EXPECT_TRUE(readFile(path("S/202401.mdb")) == mes);
}

TEST_F(Traspaso, ARestoredBackupDoublesNothing) {
    makeBigShop({.articles = 20, .tickets = 120, .days = 40});
    // Closed first, because the file is copied and later replaced as a whole.
    shop.close();
    copyDatabase(Rutas.RutaBaseDatos, path("copia.mdb"));
    // Changed after the copy was taken, so the restored rows differ from the archived ones in this
    // column. They still have to be recognised as the same sales, and the month's own version is
    // the one that stays.
    Database::open(Rutas.RutaBaseDatos).execute("update cabecera set reserv3='SI'");
    Database::open(Rutas.RutaBaseDatos).execute("update tickets set reserv3='SI'");
    const QStringList antes = ventas();
    ASSERT_EQ(TraspasarHist(true), ResultadoHist::Hecho);
    EXPECT_TRUE(ventas() == antes);

    replaceDatabase(path("copia.mdb"), Rutas.RutaBaseDatos);
    ASSERT_EQ(TraspasarHist(true), ResultadoHist::Hecho);
    EXPECT_TRUE(ventas() == antes);
}

// Archives one day in two rounds and compares the month's totals with its tickets. The second
// round brings a new ticket, fewer tickets or the same ones, and only a new ticket may raise the
// totals.
TEST_F(Traspaso, AMonthsTotalsEqualItsTickets) {
    // The tickets of a day, at 1.50 each, and one row of totals for them.
    const auto cobrar = [&](const QString& tiquets) {
        for (const QChar numero : tiquets)
            shop.execute("insert into cabecera(nume,d_fecha) values(?,'2024-01-10')", {QString(numero)});
        for (const char* tabla : {"gtarti", "gtvend"})
            shop.execute(u"insert into %1(fecha,pesetas) values('2024-01-10',?)"_qs.arg(tabla),
                         {1.5 * double(tiquets.size())});
    };
    // Tickets of the first round, tickets of the second, then the month's count of headings and
    // its two sums. In the first case both rounds total 1.5, yet the sum must be 3 because ticket
    // 2 is new. In the second the month keeps its 4.5, and the 3 for tickets 1 and 2 is not added.
    const struct {
        const char *archivados, *enTienda, *mes;
    } casos[] = {
        {"1", "2", "2|3|3"},         // collected late, with equal totals
        {"123", "12", "3|4.5|4.5"},  // a backup from the middle of the day
        {"123", "123", "3|4.5|4.5"},
    };
    for (const auto& [archivados, tienda, mes] : casos) {
        SCOPED_TRACE(tienda);
        // Each case needs a month without what the case before it archived.
        QDir(path("S")).removeRecursively();
        makeFolder(path("S"));
        for (const char* tiquets : {archivados, tienda}) {
            cobrar(tiquets);
            ASSERT_EQ(TraspasarHist(true), ResultadoHist::Hecho);
        }
        EXPECT_EQ(enMes("202401",
                        "select (select count(*) from cabecera),(select sum(pesetas) from gtarti),"
                        "(select sum(pesetas) from gtvend)"),
                  mes);
        EXPECT_EQ(enTienda("select count(*) from gtarti"), "0");
    }
}

TEST_F(Traspaso, AMonthThatAnotherProgramHoldsStopsTheRun) {
    CrearBaseHist(path("S/202401.mdb"));
    vender("2024-01-10");
    shop.setWait(50);
    QProcess otro;
    otro.start("sqlite3", {path("S/202401.mdb")});
    // The lock is taken before the text is printed, so once there is something to read the month
    // is held.
    otro.write("begin immediate; select 'mío';\n");
    ASSERT_TRUE(otro.waitForReadyRead());
    EXPECT_EQ(TraspasarHist(true), ResultadoHist::Detenido);
    EXPECT_TRUE(registro().contains("mes 202401")) << qPrintable(registro());
    EXPECT_EQ(enTienda("select count(*) from cabecera"), "1");

    // End of input makes sqlite3 exit, which drops its open transaction and the lock with it.
    otro.closeWriteChannel();
    otro.waitForFinished();
    EXPECT_EQ(TraspasarHist(true), ResultadoHist::Hecho);
}
