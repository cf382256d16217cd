#include "platform/data/database.h"
#include "platform/link/scaledatabase.h"
#include "scale/link/clave.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/programfolder.h"

TEST_F(InProgramFolder, RowsChangedWhileAServiceUsesTheFileToo) {
    makeBigShop({.tickets = 0});
    const Database shop = Database::open(Rutas.RutaBaseDatos);
    const Cost cost = measure([&] {
        Transaction all(shop);
        for (Recordset rows = shop.query("select * from articulo where plu>0"); !rows.eof();
             rows.moveNext()) {
            rows.edit();
            rows["tara"] = 1;
            rows.update();
            const Database service = Database::open(Rutas.RutaBaseDatos);
            Recordset other = service.query("select * from articulo where codigo=?", {rows["codigo"]});
            other.edit();
            other["pref"] = other["tara"].whole() + 1;
            other.update();
        }
        all.commit();
    });
    EXPECT_EQ(shop.value("select sum(pref) from articulo").whole(), 20000);
    QString script = "begin;";
    for (int code = 1; code <= 10000; ++code)
        script +=
            u"update articulo set tara=2 where codigo=%1; update articulo set pref=3 where codigo=%1;\n"_qs
                .arg(code);
    report("10,000 rows changed twice", cost, "sqlite3", measureSqlite(shop.path(), script + "commit;"),
           {.seconds = 2});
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
