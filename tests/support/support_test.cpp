/*
 * Checks two helpers that other tests build on: the big shop, whose summary tables must agree with
 * its tickets, and the small disk, which must really refuse writes when full. Both tests work on
 * the shop that InShop keeps open.
 */
#include "platform/files/textfile.h"
#include "tests/support/bigshop.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"
#include "tests/support/smalldisk.h"

namespace {

TEST_F(InShop, BigShopsTotalsAreThoseOfItsTickets) {
    // Forty days that end on 20 January begin on 12 December, 20 days in each month. The 3009
    // joined lines are three for each of the 1003 tickets.
    makeBigShop({.articles = 50, .tickets = 1003, .days = 40, .lastDay = QDate(2025, 1, 20)});
    EXPECT_EQ(content(shop, "select count(*),min(d_fecha),max(d_fecha),count(distinct fecha) from cabecera"),
              "1003|2024-12-12|2025-01-20|40");
    EXPECT_EQ(content(shop,
                      "select count(*) from cabecera c join tickets t on t.nume=c.nume and t.date=c.fecha "
                      "and t.vendor=c.vended and t.d_fecha=c.d_fecha"),
              "3009");
    // The sums by day from the ticket headers are the measure for each of the other tables.
    const QString sold = content(shop, "select d_fecha,round(sum(importe),2) from cabecera group by 1");
    for (const char* sums :
         {"d_fecha,round(sum(amount),2) from tickets where lincan='0'",
          "fecha,round(sum(pesetas),2) from gtsecs", "fecha,round(sum(pesetas),2) from gtarti",
          "fecha,round(sum(pesetas),2) from gtvend", "fecha,round(sum(importe),2) from gthora",
          "fecha,round(sum(imporCod),2) from gtInfVen"})
        EXPECT_EQ(content(shop, u"select %1 group by 1"_qs.arg(sums)), sold) << sums;
}

// The order of the bases matters: OnSmallDisk must set TMPDIR before InProgramFolder makes its
// temporary folder, or the shop would stand on the usual disk.
class FullDisk : public OnSmallDisk, public InShop {};

TEST_F(FullDisk, RefusesTheShopFilesAndOtherPrograms) {
    const auto copy = [&] { return QProcess::execute("cp", {Rutas.RutaBaseDatos, path("copy")}); };
    disk.fill();
    EXPECT_THROW(shop.execute("insert into iva(tipo) values(1)"), DatabaseError);
    EXPECT_THROW(replaceText(path("note"), "x"), FileError);
    // Two blocks of 4 KB hold the note, but not the copy of the database as well.
    disk.fill(8192);
    replaceText(path("note"), "x");
    EXPECT_NE(copy(), 0);
    disk.makeRoom();
    EXPECT_EQ(shop.execute("insert into iva(tipo) values(1)"), 1);
    EXPECT_EQ(copy(), 0);
}

}  // namespace
