/*
 * Fills totals tables with small rows, exports them through templates and compares the text. A
 * template lists field numbers with their widths, and its second argument picks the table: 1 is
 * gtarti, 2 gtsecs, 3 gtvend and 7 gthora. Exported rows are compared joined by " / ". Parametros
 * and Estado change between exports, so the order of steps within a test matters.
 */
#include "platform/text/records.h"
#include "tests/interchange/templates/exportshop.h"

TEST_F(ExportShop, ArticleTotals) {
    add("gtarti", {{"fecha", day},
                   {"plu", 2},
                   {"des_plu1", "JAMÓN COCIDO"},
                   {"codi_ident", 4},
                   {"codi_sub", 5},
                   {"codi_fam", 6},
                   {"codigo", 7},
                   {"precio", 0.08},
                   {"pesetas", 12.5},
                   {"peso", 1.25},
                   {"tara", 13},
                   {"caducidad", 14},
                   {"operacion", 15},
                   {"tipo_iva", 1},
                   {"modificado", true},
                   {"secc_maqui", 18}});
    // Most columns are left empty: numbers then come out as zeros over their full width, and the
    // description as five blanks. Without a weight, field 12 gives the 3 units as 0003, where the
    // first row gives 1.25 as 1250.
    add("gtarti", {{"fecha", day}, {"pesetas", -3.2}, {"unidades", 3}});
    makeTemplate("a", 1, {{0, 2, "T"}, {1, 8},  {2, 1},  {3, 5},  {4, 1},  {5, 1},  {6, 1},  {7, 1},
                          {8, 1},      {9, 6},  {10, 1}, {11, 5}, {12, 4}, {13, 2}, {14, 2}, {15, 2},
                          {16, 1},     {17, 1}, {18, 2}, {19, 1}, {20, 1}, {21, 1}});
    EXPECT_EQ(exported("a"),
              "T  15/10/30 2 JAMÓN 4 5 6 7 8 001250 0 01250 1250 13 14 15 1 1 18 + 1 0 / "
              "T  15/10/30 0       0 0 0 0 0 -00320 3 00000 0003 00 00 00 0 0 00 - 2 0");
}

TEST_F(ExportShop, SectionSellerAndHourTotals) {
    add("gtsecs", {{"fecha", day}, {"peso", 1.25}, {"pesetas", 12.5}});
    makeTemplate("s", 2, {{7, 5}, {9, 5}});
    // Without the euro, amounts are rounded to whole numbers: 1.25 gives 00001 and 12.5 gives
    // 00013.
    Parametros.MonedaEuro = false;
    EXPECT_EQ(exported("s"), "00001 00013");
    Parametros.MonedaEuro = true;

    add("gtvend", {{"fecha", day}, {"total", 0}, {"pesetas", -2}});
    // Here the total of 3 wins over pesetas, while the row before, with a total of 0, falls back
    // on its -2 and gives -0200.
    add("gtvend", {{"fecha", day}, {"total", 3}, {"pesetas", -2}});
    makeTemplate("v", 3, {{7, 5}, {14, 1}});
    EXPECT_EQ(exported("v"), "-0200 - / 00300 +");

    add("gthora", {{"fecha", day}, {"hora", QTime(9, 0)}, {"importe", 12.34}, {"peso", 1.5}});
    makeTemplate("h", 7, {{2, 5}, {7, 6}, {10, 5}});
    Estado.NumeroTienda = 7;
    EXPECT_EQ(exported("h"), "09:00 001234 01500");
    placeMarker(path("zandiro.txt"));
    EXPECT_EQ(exported("h"), "0709:00 001234 01500");
}

TEST_F(ExportShop, FilesAreNamedAfterTheirTemplates) {
    add("gtarti", {{"fecha", day}, {"plu", 9}});
    Estado.MarcaFinTbal = 1;
    Estado.NumeroTienda = 7;
    for (const char* name : {"fin_tbal.tmp", "TICK_ART.TMP", "bbtttt.dat"})
        makeTemplate(name, 1, {{0, 2, "32"}, {2, 1}});
    EXPECT_EQ(exported("fin_tbal.tmp"), "3200019");
    // From here on the store number, 7 as 07, goes before the file name. The folders in the
    // template's name are dropped.
    Estado.ModoMultitienda = true;
    EXPECT_EQ(exported("..\\..\\TICK_ART.TMP"), "32 9");
    EXPECT_TRUE(exported("bbtttt.dat").startsWith(LeerTextoIdioma(Txt::FicheroNoCreado)));
    EXPECT_EQ(files(), "07TICK_ART.TMP fin_tbal." + digits(QDate::currentDate().day(), 3));
}

TEST_F(ExportShop, DaysAreChosenBySettingOrRange) {
    for (int plu : {3, 1, 2, 0}) add("gtarti", {{"fecha", day.addDays(plu)}, {"plu", plu}});
    makeTemplate("a", 1, {{2, 1}});
    const auto range = [&] {
        const Exportacion run = ExportarFicheroHIS("a", day.addDays(1), day.addDays(3));
        return run.fallo ? "failed" : file("a");
    };
    EXPECT_EQ(range(), "1 / 2 / 3");
    EXPECT_TRUE(ExportarFichero("a").ficheros.isEmpty());
    EXPECT_EQ(file("a"), "1 / 2 / 3");

    makeShop(path("month.mdb")).execute("insert into gtarti(fecha,plu) values(?,8)", {day.addDays(2)});
    // Ranges now read the database named in ht.txt, while an export without a range still reads
    // the shop's own rows: 8 against 0.
    replaceTextLines(path("ht.txt"), {path("month.mdb")});
    EXPECT_EQ(range(), "8");
    EXPECT_EQ(exported("a"), "0");
    Parametros.ExportSoloDiario = false;
    EXPECT_EQ(exported("a"), "0 / 1 / 2 / 3");

    makeTemplate("h", 7, {{1, 8}});
    EXPECT_TRUE(ExportarFicheroHIS("h", day, day).fallo);
    placeMarker(path("ht.txt"));
    EXPECT_EQ(range(), "failed");
}
