/*
 * Measures how long importing 10,000 articles takes, first inside the test process and then as a
 * whole run of the program against sqlite3 inserting the same rows. The first case keeps its shop
 * from one measurement to the next; the second puts the database back before a run.
 */
#include "interchange/exchange/articulo.h"
#include "tests/interchange/exchange/exchangeshop.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"

// The time that a shop waits for its file of the night.
TEST_F(ExchangeShop, TenThousandArticles) {
    // EXTRA is SQLite's strictest setting for syncing to disk, so the times include the waiting
    // for it.
    shop.execute("PRAGMA synchronous=EXTRA");
    QStringList lines;
    for (int code = 1; code <= 10000; ++code)
        lines.append(article(code, "ARTICULO " + QString::number(code)));
    const auto imported = [&] {
        return measure([&] { EXPECT_EQ(import(lines), ResultadoGlobalDat::Hecho); });
    };
    report("global.dat, 10,000 new articles", imported(), {.seconds = 10});
    // The same lines again, so the articles are already there and need no change.
    report("again: unchanged", imported(), {.seconds = 5});
    EXPECT_EQ(shop.value("select count(*) from articulo").whole(), 10000);

    lines.clear();
    for (int code = 1; code <= 10000; ++code) {
        const QString key = digits(code, 6);
        lines += {"Z" + key + "A", "M" + key + "B", "T" + key + "1C", "W0" + key + "841234567890",
                  "I0" + key + "D"};
    }
    report("five more lines for each", imported());
}

// The whole run of the program, from the command's start to its end. The reference inserts what it stores.
TEST_F(WithPrograms, TheJobAgainstSqlite) {
    placeMarker(path("soloformato"));
    measureProgram(path("TesselQN"));  // makes the shop
    const QByteArray before = readFile(Rutas.RutaBaseDatos);
    QStringList lines{"0001      " + QString("CARNICERIA").leftJustified(21) + "0000"};
    for (int code = 1; code <= 10'000; ++code) {
        RegArticulo article = bigShopArticle(code);
        article.plu %= 10'000;  // the file has four places for it
        lines += LineaDeArticulo(article);
    }
    const auto imported = [&] {
        // Starts from the same shop without articles; otherwise later runs would meet rows that
        // already exist.
        replaceFile(Rutas.RutaBaseDatos, before);
        replaceTextLines(path("global.dat"), lines);
        return measureProgram(path("TesselQN"), {"/01GLOBAL"});
    };
    // This first run also leaves the rows that the dump below takes for the reference.
    imported();
    EXPECT_EQ(enTienda("select count(*) from articulo"), "10000");
    measureSqlite(Rutas.RutaBaseDatos, ".dump --data-only articulo log\n", path("rows.sql"));
    const auto inserted = [&] {
        replaceFile(path("copy.mdb"), before);
        return measureSqlite(path("copy.mdb"), "begin;\n.read " + path("rows.sql") + "\ncommit;\n");
    };
    const auto [job, reference] = mediansInTurns(7, imported, inserted);
    report("/01GLOBAL with 10,000 new articles", job, "sqlite3", reference, {.times = 1});
}
