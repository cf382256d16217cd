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
    for (int vez = 0; vez < 2; ++vez) {
        ASSERT_EQ(run("TesselQN"), 0);
        EXPECT_EQ(enTienda("select count(*) from cabecera"), "3");
        EXPECT_EQ(enMes(dia.toString("yyyyMM"), "select count(*) from cabecera"), viejos);
        EXPECT_TRUE(ventas() == antes);
    }

    const QString pendientes =
        "select count(*) from htickets where captured='' and (status is null or status<>'S')";
    ASSERT_EQ(
        run("TesselQN", {"/01 NULCAP" + dia.toString("dd/MM/yyyy") + dia.addDays(1).toString("dd/MM/yyyy")}),
        0);
    ASSERT_NE(enBalanza(pendientes), "0");
    EXPECT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    EXPECT_EQ(enBalanza(pendientes), "0");
    EXPECT_TRUE(ventas() == antes);
}
