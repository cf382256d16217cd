#include "platform/files/textfile.h"
#include "scale/collect/borrado.h"
#include "scale/collect/leetickets.h"
#include "tests/scale/collect/larga.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

TEST_F(Larga, KeepsItsPaceAndItsMemory) {
    const auto recogida = [&](int tiques) {
        venderMuchos(tiques);
        return measureProgram(recoger(), {folder.path()});
    };
    const Cost pocos = recogida(1000);
    report("collection of 10,000 tickets", recogida(10000), "for 1,000", pocos, {.megabytesMore = 40});
    compararSumas();
}

// The bare copy: the scale's client reads the rows, the sqlite3 tool inserts the stored ones from a dump.
TEST_F(Larga, IsNoSlowerThanABareCopy) {
    const QStringList ventas{"cabecera", "tickets", "descuentos", "recibos", "gtsecs",
                             "gtarti",   "gtvend",  "gthora",     "gtInfVen"};
    venderMuchos(10000);
    const Cost recogida = fastestOf(3, [&] {
        for (const QString& tabla : ventas) shop.execute("delete from " + tabla);
        enEscala("update htickets set captured=null");
        return measureProgram(recoger(), {folder.path()});
    });
    compararSumas();
    measureSqlite(Rutas.RutaBaseDatos, ".dump --data-only " + ventas.join(u' ').remove(" recibos") + "\n",
                  path("filas.sql"));
    const Cost copia = fastestOf(3, [&] {
        QFile::remove(path("copia.mdb"));
        makeShop(path("copia.mdb"));
        Cost coste = measureSqlite(path("copia.mdb"), "begin;\n.read " + path("filas.sql") + "\ncommit;\n");
        coste.seconds +=
            measureMariadb("select * from htickets; select * from ltickets; select * from paytickets;")
                .seconds;
        return coste;
    });
    EXPECT_EQ(content(Database::open(path("copia.mdb")), "select count(*) from cabecera"), "10000");
    report("collection of 10,000 tickets", recogida, "bare copy", copia, {.times = 1});
}

// Without its check the erase would be these statements.
TEST_F(Larga, TheCheckOfTheEraseIsNotFelt) {
    shop.execute("delete from articulo");
    makeBigShop();
    venderMuchos(1000);
    LeeTickets();
    const Cost cotejado = measure([] { EXPECT_TRUE(Capa1A_GA_Erase_totals(0, false)); });
    EXPECT_EQ(enEscala("select count(*) from htickets"), "0");
    venderMuchos(1000);
    const Cost aCiegas =
        measureMariadb("delete from ltickets; delete from paytickets; delete from htickets;");
    report("erase of 1,000 tickets, a year in the shop", cotejado, "unchecked", aCiegas, {.secondsMore = 1});
}
