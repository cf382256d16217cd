/*
 * Measures how the SQL console shows 300,000 ticket headers, next to the sqlite3 program on the
 * same query, and then how it scrolls to the last row. Both costs go to report() with 1 second and
 * 100 megabytes.
 */
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/languages.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"
#include "ui/admin/sql.h"

TEST_F(InProgramFolder, SqlConsoleShowsAYearsTickets) {
    speak(0);
    makeBigShop();
    const QString query = "select * from cabecera";
    auto& window = form<FrmSQL>();
    window.show();
    auto& list = window.get<RowsBox>("LstFilas");
    type(window.get<MemoBox>("TxtSql"), query);
    const Cost shown = measure([&] {
        click(window.button("CmdEjecutar"));
        // Grabbing paints the window at once, so the drawing of the rows is part of the cost.
        window.grab();
    });
    EXPECT_EQ(list.count(), 300'000);
    report("300,000 rows shown", shown, "sqlite3", measureSqlite(Rutas.RutaBaseDatos, query + ';'),
           {.seconds = 1, .megabytes = 100});
    const Cost scrolled = measure([&] {
        list.scrollToBottom();
        window.grab();
    });
    report("scrolled to the last", scrolled, {.seconds = 1, .megabytes = 100});
    window.unload();
}
