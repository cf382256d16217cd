/*
 * Measures how long it takes to move old sales into month files with the shipped programs and, for
 * one year of sales, sets that against a plain sqlite3 script making the same moves. Each test
 * fills a big shop, saves how many days to keep and leaves the order in a file for the archiver.
 * The script takes its list of months from what the archiver has already produced, so it can only
 * run second.
 */
#include "database/create/basehistorico.h"
#include "platform/data/filecare.h"
#include "tests/archiver/ventas.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

class Archivador : public ConArchivador {
  protected:
    Cost archivarTodo() {
        conservar(0);
        pedir("procsiosi");
        const Cost cost = measureProgram(path("dupliva"));
        EXPECT_EQ(enTienda("select count(*) from tickets"), "0");
        return cost;
    }

    // The months are made beforehand, so the tool has less to do.
    Cost conSqlite(const QString& base) {
        QString script;
        for (const QString& nombre : meses()) {
            const QDate mes = MesDelFichero(nombre);
            CrearBaseHist(path(nombre));
            script += u"attach '%1' as mes; begin;\n"_qs.arg(path(nombre));
            for (const QString tabla :
                 {"cabecera", "tickets", "gtarti", "gthora", "gtInfVen", "gtsecs", "gtvend"}) {
                // The range is half open: for January 2024 it runs from 2024-01-01 up to but not
                // including 2024-02-01, so a time on the 31st still counts.
                const QString filas = u"from main.%1 where %2>='%3' and %2<'%4'"_qs.arg(
                    tabla, tabla.startsWith("gt") ? "fecha" : "d_fecha", Value(mes).text(),
                    Value(mes.addMonths(1)).text());
                script += u"insert into mes.%1 select * %2; delete %2;\n"_qs.arg(tabla, filas);
            }
            script += "commit; detach mes;\n";
        }
        return measureSqlite(base, script);
    }
};

TEST_F(Archivador, AYear) {
    makeBigShop();
    ASSERT_EQ(run("TesselQN"), 0);
    const auto arrancar = [&] { return measureProgram(path("TesselQN")); };
    const Cost sinArchivador = fastestOf(3, arrancar);
    int dias = 366;
    conservar(dias);
    report("start, nothing due", fastestOf(3, arrancar), "no archiver", sinArchivador, {.secondsMore = 0.3});
    const Cost unDia = fastestOf(3, [&] {
        // One day fewer on each of the three runs (365, 364, 363), or the later runs would find
        // nothing left to move.
        conservar(--dias);
        return arrancar();
    });
    ASSERT_FALSE(meses().isEmpty());
    report("start, one day due", unDia, "no archiver", sinArchivador, {.secondsMore = 0.5});

    QDir(path("S")).removeRecursively();
    // Copied before archiving empties the shop, so that both tools start from the same rows.
    copyDatabase(Rutas.RutaBaseDatos, path("copia.mdb"));
    const Cost cost = archivarTodo();
    report("archive a year", cost, "sqlite3", conSqlite(path("copia.mdb")), {.times = 2, .megabytes = 250});
}

TEST_F(Archivador, ThreeYears) {
    makeBigShop({.tickets = 900'000, .days = 3 * 365});
    report("archive three years", archivarTodo(), {.megabytes = 250});
}
