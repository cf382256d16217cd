/*
 * Times three kinds of data work and sets each beside similar work done by the engine's own
 * command-line client. The program's side runs inside measure; measureSqlite or measureMariadb
 * then runs the matching SQL, and report takes both costs together with the limits. Building the
 * shop and assembling the scripts stay outside measure, so they don't distort the program's
 * figure.
 */
#include "core/shop/tienda.h"
#include "platform/data/scan.h"
#include "platform/link/scaledatabase.h"
#include "scale/link/clave.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/programfolder.h"

TEST_F(InProgramFolder, RowsChangedWhileAServiceUsesTheFileToo) {
    makeBigShop({.tickets = 0});
    const Database shop = Tienda();
    const Cost cost = measure([&] {
        Transaction all(shop);
        for (Recordset& row : shop.query("select * from articulo where plu>0")) {
            storeRow(row, {{"tara", 1}});
            Recordset other = Tienda().query("select * from articulo where codigo=?", {row["codigo"]});
            storeRow(other, {{"pref", other["tara"].whole() + 1}});
        }
        all.commit();
    });
    // Each row first gets tara 1, and the second connection then stores pref as 1 + 1 = 2. The
    // 10,000 rows sum to 20,000 if that connection sees the uncommitted tara.
    EXPECT_EQ(shop.value("select sum(pref) from articulo").whole(), 20000);
    QString script = "begin;";
    // The values differ from the 1 and 2 stored above, so these updates change the rows too.
    for (int code = 1; code <= 10000; ++code)
        script +=
            u"update articulo set tara=2 where codigo=%1; update articulo set pref=3 where codigo=%1;\n"_qs
                .arg(code);
    report("10,000 rows changed twice", cost, "sqlite3", measureSqlite(shop.path(), script + "commit;"),
           {.seconds = 2});
}

TEST_F(InProgramFolder, AYearsLinesScanned) {
    makeBigShop();
    const QString query = "select * from tickets";
    qint64 rows = 0;
    const Cost cost = measure([&] {
        // A row counts if it has values, so an empty one would show up as a difference from
        // count(*).
        for (const Values& row : Scan(Tienda(), query)) rows += !row.isEmpty();
    });
    EXPECT_EQ(rows, Tienda().value("select count(*) from tickets").whole());
    report(u"%1 ticket lines read"_qs.arg(rows), cost, "sqlite3",
           measureSqlite(Rutas.RutaBaseDatos, query + ';'), {.times = 2, .megabytes = 150});
}

TEST_F(InProgramFolder, StatementsOnTheScale) {
    ScaleDatabase scale;
    scale.open(
        {.host = "127.0.0.1", .user = "corvMaster", .password = LeerClaveBalanza(), .database = "mbd"});
    const Cost cost = measure([&] {
        for (int code = 0; code < 2000; ++code) scale.query("select * from items where code=?", {code});
    });
    QString script;
    for (int code = 0; code < 2000; ++code) script += u"select * from items where code=%1;\n"_qs.arg(code);
    report("2,000 queries on the scale", cost, "mariadb", measureMariadb(script), {.seconds = 2});
}
