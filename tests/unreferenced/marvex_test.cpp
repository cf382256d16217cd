/*
 * Exports a day's sales of the shops listed in tiendas.mdb to one datos file per shop, either by
 * calling ExportarMarvex here or by starting cargador as a process that can be killed. The number
 * in marvexnum.txt carries over from one export to the next, and the marker marvexfin stands only
 * after an export that went through.
 */
#include "unreferenced/marvex/marvex.h"

#include "platform/text/records.h"
#include "tests/support/smalldisk.h"
#include "tests/unreferenced/cargador.h"
#include "tests/unreferenced/marvexshops.h"

namespace {

class Marvex : public WithCargador {
  protected:
    Marvex() {
        // Used by the exports that run in this process; cargador gets its day as an argument.
        FechaMarvex = "05/03/2024";
        replaceTextLines(path("marvexnum.txt"), {"41"});
    }
    QStringList lines(const QString& name) const { return readTextLines(path(name)); }
    QString counter() const { return lines("marvexnum.txt").join(u'|'); }
    // Positions count from 1: in 35351T1000041 the six characters from the eighth are 000041.
    QString numberOf(const QString& name) const { return cut(lines(name).value(0), 8, 6); }
    static bool ended() { return hasMarker("marvexfin"); }
};

TEST_F(Marvex, WritesADaysSales) {
    makeMarvexShop(0, 1);
    // Only the rows of 5 March count, so the header's total is 21.40 + 11.80 - 3.50 = 29.70,
    // written 00002970.
    makeMarvexShop(5).execute(
        "insert into gtarti(fecha,codigo,peso,unidades,pesetas,tipo_iva) values('2024-03-05',9,0,-2,-3.5,1),"
        "('2024-03-05',7,2.005,1,21.4,1),('2024-03-05',8,null,4,11.8,3),('2024-03-04',7,1,0,99,1)");
    replaceTextLines(path("datos35.dat"), {"old"});
    EXPECT_EQ(run("cargador", {folder.path(), "FrmMarvex", "05/03/2024"}), 0);

    QStringList written = lines("datos35.dat");
    ASSERT_EQ(written.size(), 4);
    // The time of the export differs on each run, so its five characters are masked before
    // comparing.
    EXPECT_EQ(written[0].replace(29, 5, "hh:mm"),
              "35351T1000041"
              "5000902"
              "5"
              "05032024"
              "hh:mm"
              "00002970"
              "00000.0000.00A00000000000N0000000000");
    // The weight 2.005 is rounded to 201 hundredths. The price is without tax: 21.40 / 1.07 /
    // 2.005 = 9.98.
    EXPECT_EQ(written[1],
              "35352T1000041"
              "000007"
              "0000201"
              "0000000"
              "0009.98"
              "00021.40"
              "0000VA");
    // Without a weight the 4 units are written as 400, and the price is 11.80 / 1.16 / 4 = 2.54.
    EXPECT_EQ(written[2],
              "35352T1000041"
              "000008"
              "0000400"
              "0000000"
              "0002.54"
              "00011.80"
              "0000VA");
    // A negative quantity keeps its sign, and its price is written as zero.
    EXPECT_EQ(written[3],
              "35352T1000041"
              "000009"
              "-000200"
              "0000000"
              "0000.00"
              "-0003.50"
              "0000VA");
    EXPECT_EQ(lines("datos35.bak"), QStringList{"old"});
    EXPECT_EQ(counter(), "000042");
    EXPECT_TRUE(ended() && !hasMarker("datos30.dat"));

    // With this marker the tax taken off article 8 is 18 instead of 16 per cent: 11.80 / 1.18 / 4
    // = 2.50.
    placeMarker(path("080418.txt"));
    makeFolder(path("out"));
    replaceTextLines(path("marvexpath.txt"), {u' ' + path("out")});
    ExportarMarvex();
    EXPECT_EQ(cut(lines("out/datos35.dat").value(2), 34, 7), "0002.50");
}

TEST_F(Marvex, TheCounterFollowsWhatWasWritten) {
    makeMarvexShop(1, 2);
    makeMarvexShop(2);
    // Without its sales table shop 3 fails: its old file stays, the log names it and the marker is
    // withheld, but shop 4 is still exported.
    makeMarvexShop(3, 2).execute("drop table gtarti");
    makeMarvexShop(4, 2);
    placeMarker(path("marvexincre.txt"));
    placeMarker(path("marvexfin"));
    replaceTextLines(path("datos33.dat"), {"old"});
    ExportarMarvex();
    EXPECT_EQ(numberOf("datos31.dat") + numberOf("datos34.dat") + counter(), u"000041000043000044"_qs);
    EXPECT_EQ(readFile(path("datos32.dat")).size(), 0);
    EXPECT_EQ(lines("datos33.dat"), QStringList{"old"});
    EXPECT_FALSE(ended() || hasMarker("datos33.bak"));
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("tienda 3"));

    removeFile(path("t3/dbasevekta.mdb"));
    // No such day exists, so nothing may be replaced and the marker must not appear.
    FechaMarvex = "31/02/2024";
    ExportarMarvex();
    EXPECT_FALSE(ended() || hasMarker("datos31.bak"));
    FechaMarvex = "06/03/2024";
    ExportarMarvex();
    EXPECT_EQ(counter(), "000044");
    EXPECT_TRUE(ended());
}

TEST_F(Marvex, AFullDiskLeavesTheOldFiles) {
    makeMarvexShop(1, 2000);
    const SmallDisk disk(path("out"));
    replaceTextLines(path("marvexpath.txt"), {path("out")});
    replaceTextLines(path("out/datos31.dat"), {"old"});
    replaceTextLines(path("out/datos31.bak"), {"older"});
    // The new file needs about 2,000 lines of 54 characters, over 100,000 bytes, which must not
    // fit. Neither the old file, its backup nor the counter may change.
    disk.fill(20'000);
    ExportarMarvex();
    EXPECT_EQ(lines("out/datos31.dat") + lines("out/datos31.bak"), QStringList({"old", "older"}));
    EXPECT_EQ(counter(), "41");
    EXPECT_FALSE(ended());
}

TEST_F(Marvex, AKillLeavesEachFileOldOrNew) {
    constexpr int articles = 10'000;
    const QStringList files{"datos31.dat", "datos32.dat", "datos33.dat"};
    for (int shop = 1; shop <= 3; ++shop) makeMarvexShop(shop, articles);
    for (const char* moment : {"Tienda:1", "Tienda:2"}) {
        for (const QString& file : files) replaceTextLines(path(file), {"old"});
        // Emptied so that `moment` cannot match a line logged in the round before.
        replaceText(path("logtessel.txt"), "");
        placeMarker(path("marvexfin"));
        const bool killed = killWhen("cargador", {folder.path(), "FrmMarvex", "05/03/2024"},
                                     [&] { return readText(path("logtessel.txt")).contains(moment); });
        bool allNew = true;
        for (const QString& file : files) {
            const qsizetype count = lines(file).size();
            // One line is the old file, 10,001 are the header and all articles; any other count
            // would be a file cut short.
            EXPECT_TRUE(count == 1 || count == articles + 1) << count;
            allNew &= count > 1;
        }
        // Unless all files are new, the process must have been killed and the marker placed
        // beforehand must be gone.
        EXPECT_TRUE(allNew || (killed && !ended()));
    }
}

}  // namespace
