/*
 * Tests that collecting tickets from the scale and archiving them into months work together
 * without losing a sale or counting it twice. The scale can be told to offer collected tickets
 * again, and a restored backup or month puts sales back in the shop, so the same ticket can arrive
 * by several ways. One test goes through a fixed sequence. The other mixes all of it at random and
 * compares the totals with those of a single collection from nothing.
 */
#include <QRandomGenerator>

#include "admin/backup/copias.h"
#include "platform/data/filecare.h"
#include "reports/history/meses.h"
#include "tests/archiver/ventas.h"
#include "tests/support/scale.h"

TEST_F(ConArchivador, CollectedDaysAreArchivedAtTheStartAndNeverCollectedTwice) {
    ASSERT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    const QString viejos = enTienda("select count(*) from cabecera");
    const QDate dia = QDate::fromString(enTienda("select min(d_fecha) from cabecera"), Qt::ISODate);
    atScale({"sell", "3"});
    ASSERT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    ASSERT_EQ(run("TesselQN"), 0);
    const QStringList antes = ventas();

    conservar(5);
    // The second start finds the old days already archived. It must add nothing to the month and
    // take nothing more from the shop, which keeps the three tickets just sold.
    for (int vez = 0; vez < 2; ++vez) {
        ASSERT_EQ(run("TesselQN"), 0);
        EXPECT_EQ(enTienda("select count(*) from cabecera"), "3");
        EXPECT_EQ(enMes(dia.toString("yyyyMM"), "select count(*) from cabecera"), viejos);
        EXPECT_TRUE(ventas() == antes);
    }

    // Counts the tickets that the scale still holds as not collected.
    const QString pendientes =
        "select count(*) from htickets where captured='' and (status is null or status<>'S')";
    ASSERT_EQ(
        run("TesselQN", {"/01 NULCAP" + dia.toString("dd/MM/yyyy") + dia.addDays(1).toString("dd/MM/yyyy")}),
        0);
    // Makes sure that the order has really freed tickets, or the next collection would prove
    // nothing.
    ASSERT_NE(enBalanza(pendientes), "0");
    EXPECT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    EXPECT_EQ(enBalanza(pendientes), "0");
    // The scale counts them as collected again, but they were already in the month and are not
    // stored a second time.
    EXPECT_TRUE(ventas() == antes);
}

// Whatever happens between the collections, shop and months together hold what the scale has sold, and their
// totals are those of a shop that collects all of it at once.
TEST_F(ConArchivador, LateTicketsBackupsAndKillsLeaveEverySaleCountedOnce) {
    // Sums of each day, over all files.
    const auto cuentas = [&] {
        // The first column is the day. The constant 1 makes the sum a count of the tickets or
        // lines.
        const std::pair<const char*, const char*> tablas[] = {
            {"cabecera", "d_fecha,1,importe"},
            {"tickets", "d_fecha,1,amount"},
            {"gtsecs", "fecha,tiquets,operacion,peso,unidades,pesetas"},
            {"gtarti", "fecha,operacion,peso,unidades,pesetas"},
            {"gtvend", "fecha,tiquets,operacion,peso,unidad,pesetas,cancela,totcance,impor_neg"},
            {"gthora", "fecha,tiquet,operaciones,importe,peso,unidades,importe_can,importe_neg"},
            {"gtInfVen", "fecha,imporCod,operCod,imporDir,operDir,imporuni,operuni,imporpeso,operpeso"}};
        // The key is day, table and number of the column, such as "2024-01-10 cabecera 2" for the
        // amount. A day split between the shop and a month is added up under one key.
        std::map<QString, double> sumas;
        for (const QString& fichero : ficheros())
            for (const auto& [tabla, columnas] : tablas)
                for (const Values& fila :
                     Scan(Database::open(fichero), u"select %1 from %2"_qs.arg(columnas, tabla)))
                    for (qsizetype i = 1; i < fila.size(); ++i)
                        sumas[u"%1 %2 %3"_qs.arg(fila[0].text().left(10), tabla).arg(i)] += fila[i].number();
        // Sums of practically zero are dropped, so a row of zeros in one state equals a missing
        // row in the other. Three decimals hide the noise of adding in a different order.
        QStringList textos;
        for (const auto& [que, suma] : sumas)
            if (std::fabs(suma) > 0.0005) textos += que + u": " + QString::number(suma, 'f', 3);
        return textos;
    };
    // Frees all tickets of the last two years at the scale and collects them again, so those
    // already stored arrive once more.
    const auto recoger = [&] {
        const QString dias = QDate::currentDate().addYears(-2).toString("dd/MM/yyyy") +
                             QDate::currentDate().toString("dd/MM/yyyy");
        ASSERT_EQ(run("TesselQN", {"/01 NULCAP" + dias}), 0);
        ASSERT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    };
    // As a cut night leaves it: by kill -9 at any moment, and then to its end.
    const auto archivar = [&](int muertes) {
        pedir("procTotalHistorico");
        while (muertes-- > 0) killAfter("dupliva", {}, QRandomGenerator::global()->bounded(60));
        ASSERT_EQ(run("dupliva"), 0);
    };

    atScale({"sell", "--days", "40", "2"});
    recoger();
    conservar(5);
    const QString copia = path("copia.mdb");
    copyDatabase(Rutas.RutaBaseDatos, copia);
    for (int ronda = 0; ronda < 6; ++ronda) {
        // The number of kills goes 0, 1, 2 and starts over.
        archivar(ronda % 3);
        // A day from today back to 39 days ago, in seconds. Its sales come late, perhaps when that
        // day is already in a month.
        const int atras = QRandomGenerator::global()->bounded(40) * 86400;
        atScale({"sell", "--ahead", QString::number(-atras), "2"});
        ASSERT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
        // One draw in four does nothing, so some rounds follow each other directly.
        switch (QRandomGenerator::global()->bounded(4)) {
            case 0:
                copyDatabase(Rutas.RutaBaseDatos, copia);
                break;
            case 1:
                // The copy may lack sales collected since it was made. Collecting all again brings
                // them back, and those already in the months must not double.
                RestaurarCopia(copia);
                archivar(1);
                recoger();
                break;
            case 2:
                EXPECT_FALSE(RestaurarMes(ficheros().last(), [](const QString&, int) {}));
                break;
        }
    }
    archivar(1);
    recoger();
    const QStringList repartidas = cuentas();

    // Drops the shop as well as the months, so the next collection has to build everything from
    // the scale alone.
    for (const QString& fichero : ficheros()) deleteDatabase(fichero);
    ASSERT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    recoger();
    EXPECT_EQ(enBalanza("select count(*) from htickets where status is null or status<>'S'"),
              enTienda("select count(*) from cabecera"));
    const QStringList deUnaVez = cuentas();
    // Names each total that differs. The comparison of sizes then catches those found only in the
    // single collection.
    for (const QString& cuenta : repartidas)
        if (!deUnaVez.contains(cuenta)) ADD_FAILURE() << qPrintable(cuenta);
    EXPECT_EQ(repartidas.size(), deUnaVez.size());
}
