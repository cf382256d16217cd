/*
 * Measures how long the ticket export and three article conversions take on large data. The ticket
 * export is held against plain SQLite doing similar work on a copy of the same database, the
 * conversions against fixed limits in seconds. The checks inside the measured calls make sure that
 * the work timed was really done.
 */
#include "interchange/convert/farnow.h"
#include "interchange/systems/balcorvane.h"
#include "interchange/systems/itemscsv.h"
#include "interchange/systems/tiquetsrx.h"
#include "platform/data/filecare.h"
#include "tests/interchange/systems/sistemas.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

TEST_F(InShop, AYearOfTickets) {
    makeBigShop();
    shop.execute("PRAGMA synchronous=EXTRA");
    // The copy must be taken before the export, which marks the tickets as handed over.
    copyDatabase(Rutas.RutaBaseDatos, path("bare.mdb"));
    Marcas.EnlaceCorvane = true;
    const auto exportar = [] { return measure([] { EXPECT_TRUE(ExportarTiquetsRx(false)); }); };
    const Cost cost = exportar();
    // The reference prints one 50-character line for each joined ticket line, then sets the marks
    // in one transaction.
    const Cost bare = measureSqlite(
        path("bare.mdb"),
        "select printf('%02d%05d%03d%06d%06d%09d%02d%s%s%05d',c.seccion,c.nume,l.numlin,l.code,"
        "round((l.weight+l.units)*1000),round(abs(l.amount)*100),c.vended%100,strftime('%Y%m%d',c.d_fecha),"
        "strftime('%H%M',c.d_hora),c.codcli) from cabecera c join tickets l on l.nume=c.nume and "
        "l.date=c.fecha "
        "and l.hour=c.hora where c.reserv3='NO' order by cast(c.nume as integer),c.rowid,l.numlin;"
        "begin; update cabecera set reserv3='SI'; update tickets set reserv3='SI'; commit;",
        path("bare.txt"));
    report("a year's tickets to totals files and rx.txt", cost, "sqlite3", bare,
           {.times = 4, .megabytes = 100});
    // The first export has marked the tickets, so these runs time only the search for pending
    // ones.
    report("nothing pending", fastestOf(3, exportar), {.seconds = 0.3});
    // Tickets of type 14 are not exported over this link and may keep their mark.
    EXPECT_EQ(content(shop, "select count(*) from cabecera where reserv3<>'SI' and typtic<>'14'"), "0");
}

TEST_F(InProgramFolder, TenThousandArticles) {
    constexpr int articulos = 10'000;
    Rutas.EnlaceMaj = true;
    // The folder must exist before the chain's file is written into it.
    makeFolder(Rutas.RutaMaj = path("cadena"));
    makeFolder(path("imports"));
    replaceTextLines(ficheroMaj(), lineasFarnow(articulos));
    replaceTextLines(FicheroItemsCsv(), lineasItems(articulos));
    replaceTextLines(path("Bal_Corvane.tomado"), lineasBalCorvane(articulos));  // no pause
    report("10,000 articles of Farnow", measure([] { EXPECT_EQ(ConvertirFicherosFarnow().Rechazadas, 0); }),
           {.seconds = 0.5});
    report("10,000 of the item list", measure([] { EXPECT_EQ(ConvertirItemsCsv(), Convertido::Hecha); }),
           {.seconds = 0.5});
    report("10,000 of Bal_Corvane", measure([] { EXPECT_EQ(ConvertirBalCorvane(), Convertido::Hecha); }),
           {.seconds = 0.5});
}
