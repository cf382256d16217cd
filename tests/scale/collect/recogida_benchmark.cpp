/*
 * Measures collecting and erasing against a yardstick: a smaller collection, a bare copy of the
 * same rows, or plain delete statements. Each pair starts from comparable data, so tickets are
 * sold again or the database is put back between measurements. The results are checked too, since
 * a fast run that stored too little would prove nothing.
 */
#include "platform/files/textfile.h"
#include "scale/collect/borrado.h"
#include "scale/collect/leetickets.h"
#include "tests/scale/collect/larga.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"

TEST_F(Larga, KeepsItsPaceAndItsMemory) {
    const auto recogida = [&](int tiques) {
        venderMuchos(tiques);
        return measureProgram(recoger(), {folder.path()});
    };
    // The smaller run goes first, and the larger one then adds to a shop that already holds its
    // 1,000 tickets.
    const Cost pocos = recogida(1000);
    report("collection of 10,000 tickets", recogida(10000), "for 1,000", pocos, {.megabytesMore = 40});
    compararSumas();
}

// The whole run of the program, from the command's start to its end. The bare copy: the scale's client reads
// the rows, the sqlite3 tool inserts the stored ones from a dump.
TEST_F(WithPrograms, TheJobIsNoSlowerThanABareCopy) {
    makeBigShop({.articles = 3000, .tickets = 0});
    enBalanza("truncate htickets; truncate ltickets; truncate paytickets; delete from items where code>0");
    // The items were just deleted and ventas() can only sell what is there, so this run has to
    // bring the articles to the scale before the sale.
    measureProgram(path("TesselQN"), {"/01UZ"});
    enBalanza(ventas(10'000, 10));
    // Taken with the articles in place but before any ticket, as the common start of both
    // contestants.
    const QByteArray before = readFile(Rutas.RutaBaseDatos);
    const auto collected = [&] {
        // Database and marks go back together: with the old marks there would be nothing to
        // collect, and with the old database the tickets would be known already.
        replaceFile(Rutas.RutaBaseDatos, before);
        enBalanza("update htickets set captured=null");
        return measureProgram(path("TesselQN"), {"/01PEEKTOT"});
    };
    // One run outside the measurement fills the tables that are dumped below.
    collected();
    EXPECT_EQ(enTienda("select count(*),round(100*sum(importe)) from cabecera").replace(u'|', u'\t'),
              enBalanza("select count(*),round(100*sum(netamount)) from htickets"));
    measureSqlite(Rutas.RutaBaseDatos,
                  ".dump --data-only cabecera tickets descuentos gtsecs gtarti gtvend gthora gtInfVen\n",
                  path("rows.sql"));
    const auto copied = [&] {
        replaceFile(path("copy.mdb"), before);
        // One transaction around all inserts, as otherwise SQLite would commit each row by itself
        // and make the copy look slow.
        Cost cost = measureSqlite(path("copy.mdb"), "begin;\n.read " + path("rows.sql") + "\ncommit;\n");
        cost.seconds +=
            measureMariadb("select * from htickets; select * from ltickets; select * from paytickets;")
                .seconds;
        return cost;
    };
    const auto [job, copy] = mediansInTurns(7, collected, copied);
    report("/01PEEKTOT with 10,000 tickets", job, "bare copy", copy, {.times = 1});
}

// Without its check the erase would be these statements.
TEST_F(Larga, TheCheckOfTheEraseIsNotFelt) {
    // Clears the articles of both fixture constructors before the big shop brings its own.
    shop.execute("delete from articulo");
    makeBigShop();
    venderMuchos(1000);
    LeeTickets();
    const Cost cotejado = measure([] { EXPECT_TRUE(Capa1A_GA_Erase_totals(0, false)); });
    EXPECT_EQ(enEscala("select count(*) from htickets"), "0");
    // The erase has emptied the scale, so the same number is sold again for the plain statements.
    venderMuchos(1000);
    const Cost aCiegas =
        measureMariadb("delete from ltickets; delete from paytickets; delete from htickets;");
    report("erase of 1,000 tickets, a year in the shop", cotejado, "unchecked", aCiegas, {.secondsMore = 1});
}
