/*
 * Measures how long exports over a large made-up shop take, some against a limit in seconds and
 * one against the same rows printed by sqlite3. Templates are stored first, then each timed run
 * calls the exporter and checks how many files it gave, so a run that wrote nothing cannot pass as
 * a fast one. The order of runs matters: pending runs mark their rows, which later pending runs
 * then pass over.
 */
#include "interchange/templates/maestros.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

TEST_F(ExportShop, AYearOfSales) {
    makeBigShop();
    shop.execute("PRAGMA synchronous=EXTRA");
    makeTemplate("cab", 4, {{11, 8}, {8, 5}, {1, 5}, {4, 3}, {7, 8}});
    makeTemplate(
        "lin", 5,
        {{1, 8}, {2, 5}, {3, 3}, {4, 5}, {5, 3}, {6, 2}, {7, 6}, {8, 7}, {9, 8}, {10, 6}, {11, 4}, {17, 25}});
    joinTemplates("todo", "cab", "lin");
    const auto run = [](const QString& name, QDate day = {}, bool pending = false) {
        return measure([&] { EXPECT_EQ(ExportarFichero(name, day, pending).ficheros.size(), 1); });
    };

    QDate someDay = QDate::currentDate().addDays(-100);
    report("one day, headers with lines", fastestOf(3, [&] { return run("todo", someDay); }),
           {.seconds = 0.3});
    // Each repetition moves on a day, because a second pending run over the same day would find
    // its rows marked and give no file.
    report("the same, appended and marked",
           fastestOf(3, [&] { return run("todo", someDay = someDay.addDays(1), true); }), {.seconds = 0.3});
    report("CSV files, 10,000 articles", measure([] { EXPECT_EQ(ExportarCSV().ficheros.size(), 3); }),
           {.seconds = 1});

    Parametros.ExportSoloDiario = false;
    const Cost cost = run("lin");
    const Cost bare = measureSqlite(
        Rutas.RutaBaseDatos,
        "select printf('%.8s %.5s %03d %05d %03d %02d %06d %07d %08d %06d %04d "
        "%!-25.25s',date,hour,vendor,nume,"
        "numlin,secc,code,round(price*100),round(amount*100),round(weight*1000),units,item) from tickets "
        "order by d_fecha,cast(nume as integer),cast(numlin as integer),rowid;",
        path("bare.txt"));
    report("a year's lines, 12 elements", cost, "sqlite3", bare, {.times = 5, .megabytes = 150});
    report("a year's headers with lines, appended", run("todo", {}, true));
    // The comparison counts only if the export wrote at least as many lines as sqlite3 printed.
    EXPECT_GE(readFile(path("out/lin")).count('\n'), readFile(path("bare.txt")).count('\n'));
}

TEST_F(ExportShop, AFileForEachTicket) {
    makeBigShop({.articles = 100, .tickets = 10'000, .days = 20, .lastDay = {2026, 12, 20}});
    // Five T digits keep numbers up to 99999 apart, so 10,000 tickets can give 10,000 names.
    Parametros.PatronFicheroTiquets = "SSBBVVTTTTT";
    makeTemplate("cab", 4, {{1, 5}, {7, 8}});
    makeTemplate("lin", 5, {{7, 6}, {9, 8}});
    joinTemplates("bbtttt.dat", "cab", "lin");
    report("10,000 files, one for each ticket",
           measure([] { EXPECT_EQ(ExportarFichero("bbtttt.dat", {}, true).ficheros.size(), 10'000); }));
}
