/*
 * Measures how long imports of article files take and reports the times beside a yardstick. For
 * large files that is the sqlite3 tool making similar changes in a second shop, for a shop full of
 * tickets the same import without them. The last test measures how soon a cancelled import ends.
 */
#include <QTimer>

#include "database/upgrade/nulos.h"
#include "tests/importcontrol/importshop.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

namespace {

constexpr int articles = 10'000;

Cost timedImport(const QStringList& lines) {
    // Writing the file stays outside measure, so only the import is timed.
    writeImportFile("art.dat", basicFields, lines);
    return measure([] { EXPECT_EQ(Importar_Background("art.dat").Exito, ImportHecha); });
}

}  // namespace

// The plain tool writes the rows that the import has left into a second shop.
TEST_F(ImportShop, TenThousandArticles) {
    shop.execute("PRAGMA synchronous=EXTRA");
    const QString plain = path("plain.mdb");
    makeShop(plain).close();
    // One transaction holds the statements; otherwise SQLite would commit each by itself and the
    // yardstick would be far too slow.
    const auto plainTool = [&](const QString& statements) {
        return measureSqlite(plain, "begin;\n" + statements + "commit;\n");
    };

    const Cost added = timedImport(manyArticles(articles));
    // The insert mode prints the imported rows as INSERT statements, which the plain tool then
    // runs on its own shop.
    measureSqlite(Rutas.RutaBaseDatos, ".mode insert articulo\nselect * from articulo;\n", path("rows.sql"));
    report("10,000 new articles", added, "sqlite3", plainTool(QString::fromUtf8(readFile(path("rows.sql")))),
           {.times = 5});

    QString same, withDeletions;
    QStringList lines;
    const QStringList all = manyArticles(articles);
    for (int n = 1; n <= articles; ++n) {
        const QString update =
            u"update articulo set euros=%2, precio=1, des_plu1='ARTICULO %1', codi_fam=1, onkey=-1, "
            u"tip_letx=0,"
            " lmix=0, poid=0 where codigo=%1 and borrado=0;\n"_qs.arg(n)
                .arg((100 + n) / 100.0);
        same += update;
        withDeletions += update;
        lines.append(all[n - 1]);
        // Every even n also deletes the article before it: n = 2 removes 1, which makes 5,000 of
        // 10,000. A line with price 0 and no text is the deletion.
        if (n % 2) continue;
        withDeletions +=
            u"update articulo set borrado=-1, tran_plu='', tran_plukd40='', tran_ep='%2' where codigo=%1;\n"_qs
                .arg(n - 1)
                .arg(QString(60, u' '));
        lines.append(u"%1|1|1|0|"_qs.arg(n - 1));
    }
    const Cost unchanged = timedImport(all);
    report("the same, unchanged", unchanged, "sqlite3", plainTool(same), {.times = 5});
    const Cost deleted = timedImport(lines);
    report("with 5,000 deletions between them", deleted, "sqlite3", plainTool(withDeletions), {.times = 5});
    EXPECT_EQ(rows("select count(*) from articulo where borrado=0"), "5000");
}

TEST_F(InProgramFolder, ImportBesideAYearOfTickets) {
    const auto inShopWith = [&](int tickets) {
        // The path has to be changed first, so that each number of tickets gets a database of its
        // own.
        Rutas.RutaBaseDatos = path(u"shop%1.mdb"_qs.arg(tickets));
        makeBigShop({.articles = 1000, .tickets = tickets});
        CorregirNulos();  // as every start has done
        return fastestOf(3, [] { return timedImport(manyArticles(1000)); });
    };
    const Cost empty = inShopWith(0);
    report("1,000 articles beside 300,000 tickets", inShopWith(300'000), "no tickets", empty,
           {.secondsMore = 0.2});
}

TEST_F(ImportShop, Cancel) {
    writeImportFile("art.dat", basicFields, manyArticles(articles));
    QElapsedTimer since;
    // The timer is set before the import blocks this function, and it fires only if the import
    // processes events. Its 150 ms are taken off below: a run that ends after 230 ms counts as
    // 0.08 s.
    QTimer::singleShot(150, ControlImportQN::CancelarImportacion);
    since.start();
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportDetenida);
    report("from Cancel to the end of the run", {double(since.elapsed() - 150) / 1000}, {.seconds = 0.2});
}
