/*
 * Tests deleting the shop's totals for a period: which rows go, what is copied first, and that a
 * failure leaves the rows in place. Each test starts with rows for the first four days of March
 * 2026 in every table concerned, so a glance at the remaining dates shows where the deletion began
 * and ended. One further table, rechazos, has a row without a date.
 */
#include "admin/purge/purga.h"

#include "core/state/areas.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

namespace {

// The tables with a date column called "fecha"; cabecera and tickets call it "d_fecha".
const char* const dated[] = {"gtsecs", "gtarti", "gtvend", "log", "gtInfVen", "descuentos", "gthora"};

class PurgaTotales : public InShop {
  protected:
    PurgaTotales() {
        CargarTextosIdioma();
        Parametros.UsarFichasVacuno = true;
        for (int day = 1; day <= 4; ++day) {
            const QDate date(2026, 3, day);
            for (const char* table : dated)
                shop.execute(u"insert into %1(fecha) values(?)"_qs.arg(table), {date});
            for (const char* table : {"cabecera", "tickets"})
                shop.execute(u"insert into %1(d_fecha) values(?)"_qs.arg(table), {date});
            // This table keeps the date as text with the day first, so comparing it as text would
            // not follow the calendar: "04/03/26" sorts before "05/02/26".
            shop.execute("insert into gtvacuno(fecha) values(?)", {date.toString("dd/MM/yy")});
        }
        shop.execute("insert into rechazos default values");
    }
};

TEST_F(PurgaTotales, DeletesBothEndsOfThePeriod) {
    int refreshed = 0;
    Areas.RefrescarGrafico = [&] { ++refreshed; };
    PurgarTotales({.desde = {2026, 3, 2}, .hasta = {2026, 3, 3}, .copiar = true});
    // Areas outlives this test, and the function above refers to its local counter, so it must be
    // replaced before the test ends.
    Areas.RefrescarGrafico = doesNothing;
    const QString kept = "2026-03-01 / 2026-03-04";
    for (const char* table : dated)
        EXPECT_EQ(content(shop, u"select fecha from %1"_qs.arg(table)), kept) << table;
    for (const char* table : {"cabecera", "tickets"})
        EXPECT_EQ(content(shop, u"select d_fecha from %1"_qs.arg(table)), kept) << table;
    EXPECT_EQ(content(shop, "select fecha from gtvacuno"), "01/03/26 / 04/03/26");
    EXPECT_EQ(content(shop, "select count(*) from rechazos"), "1") << "its rows have no date";
    EXPECT_EQ(refreshed, 1);
    EXPECT_EQ(person.waits.size(), 13);

    const QStringList copies = QDir(path("borrados")).entryList({"000*dbase.mdb"});
    ASSERT_EQ(copies.size(), 1);
    EXPECT_EQ(copies[0].size(), 24);
    // All four tickets are in the copy, so it was made before the deletion.
    EXPECT_EQ(content(Database::open(path("borrados/" + copies[0])), "select count(*) from tickets"), "4");

    // With a period of today alone rechazos is emptied too, unlike with the past days above.
    PurgarTotales({.desde = QDate::currentDate(), .hasta = QDate::currentDate()});
    EXPECT_EQ(content(shop, "select count(*) from rechazos"), "0");
}

TEST_F(PurgaTotales, DeletesNothingWithoutItsTotalsFile) {
    // A folder under the name of the totals file keeps that file from being written. The purge
    // must then throw before any row is lost.
    makeFolder(path(QDate::currentDate().toString("yyMMdd") + "BK.dat"));
    EXPECT_ANY_THROW(PurgarTotales({.desde = {2026, 3, 1}, .hasta = {2026, 3, 4}, .acumulado = true}));
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "4");
}

TEST_F(PurgaTotales, AFailureChangesNothing) {
    // The trigger stops the deletion at gthora. That gtsecs still has four rows afterwards shows
    // that the tables are purged together or not at all.
    shop.execute("create trigger stop before delete on gthora begin select raise(abort,'stop'); end");
    EXPECT_THROW(PurgarTotales({.desde = {2026, 3, 2}, .hasta = {2026, 3, 3}}), DatabaseError);
    EXPECT_EQ(content(shop, "select count(*) from gtsecs"), "4");
    // Meets the same trigger, but notes the error in the log instead of throwing.
    BorrarTotales({.desde = {1980, 1, 1}, .hasta = {2026, 3, 3}});
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("BorrarTotales: "));

    // A plain file takes the place of the folder. The trigger is dropped as well, so that only the
    // copy can fail here.
    placeMarker(path("borrados"));  // no folder for the copy
    shop.execute("drop trigger stop");
    EXPECT_ANY_THROW(PurgarTotales({.desde = {2026, 3, 2}, .hasta = {2026, 3, 3}, .copiar = true}));
    EXPECT_EQ(content(shop, "select count(*) from gtsecs"), "4");
}

}  // namespace
