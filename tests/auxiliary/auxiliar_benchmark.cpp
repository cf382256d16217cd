/*
 * Times the listings, the totals window and the backup on large shops. Each test first fills the
 * database, then measures single steps and reports them against a goal in seconds and megabytes,
 * or against sqlite3 or zip doing comparable work. Filling lies outside the measured steps, so its
 * cost doesn't count.
 */
#include "auxiliary/backup/copias.h"
#include "auxiliary/listings/listados.h"
#include "auxiliary/windows/frmtotales.h"
#include "platform/data/filecare.h"
#include "platform/print/pageview.h"
#include "tests/auxiliary/auxiliar.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

namespace {

using Auxiliary = ConAuxiliar;

// Grabbing the view makes it draw the page, so the time covers painting as well as preparing. The
// document is returned so that a later step can use it without preparing it again.
PrintDocument firstPage(const Informe& informe) {
    const PrintDocument document = PrepararInforme(informe);
    PageView view;
    view.showPage(document);
    view.grab();
    return document;
}

QString numbers(int count) {
    // Gives the rows 0 to count-1 under the name n, to be put before an insert; numbers(3) yields
    // 0, 1 and 2. It holds no ";", at which sql would cut it.
    return u"with recursive n(i) as (select 0 union all select i+1 from n where i+1<%1) "_qs.arg(count);
}

TEST_F(Auxiliary, Articles) {
    makeBigShop({.tickets = 0});
    PrintDocument document;
    report("10,000 articles: first page",
           measure([&] { document = firstPage(InformeArticulos(0, PorDescriptivo)); }), {.seconds = 1});
    report("10,000 articles: PDF", measure([&] { savePdf(document, path("articles.pdf")); }), {.seconds = 5});
}

TEST_F(Auxiliary, AYearOfArticleTotals) {
    // One row in 822 steps the date: 299,999 / 822 is 364, so the rows fill the 365 days of one
    // year. Multiplying by 7 spreads them evenly over the 10,000 articles, as 7 and 10,000 have no
    // common divisor.
    sql(numbers(300'000) +
        "insert into "
        "gtarti(modo,fecha,codi_ident,codi_fam,txt_fam,codigo,plu,des_plu1,operacion,unidades,peso,pesetas) "
        "select 1,date('2023-01-01',(i/822)||' days'),1+i*7%10000%4,i*7%10000%40,'Familia "
        "'||(i*7%10000%40),i*7%10000,i*7%10000,"
        "'Artículo número '||(i*7%10000),3,2,(i%977)/1000.0,(i%9973)/100.0 from n");
    // For comparison, sqlite3 copies the same columns into another database, which stands for the
    // least work that reading them can take.
    const Cost bare = measureSqlite(
        Rutas.RutaBaseDatos,
        u"attach '%1' as other; create table other.totales as select modo,%2 from gtarti;"_qs.arg(
            path("bare.db"), ClaseDe(TipoTotales::Articulos).campos().join(u',')));
    FrmTotales window;
    window.show();
    RowsBox& list = window.get<RowsBox>("Lista");
    report("300,000 totals: the list", measure([&] { window.elegir(TipoTotales::Articulos); }), "sqlite3",
           bare, {.times = 5, .megabytes = 200});
    EXPECT_EQ(list.count(), 300'000);
    const Goal goal{.seconds = 1, .megabytes = 200};
    report("300,000 totals: sort by amount", measure([&] { emit list.headerClicked(10); }), goal);
    report("300,000 totals: sort by description", measure([&] { emit list.headerClicked(6); }), goal);
    report("300,000 totals: period totals", measure([&] { window.check("ChkTotPer").setChecked(true); }),
           goal);
    window.check("ChkTotPer").setChecked(false);
    report("300,000 totals: filter by counter", measure([&] {
               window.combo("CmbFiltro", FiltroSeccion).setCurrentIndex(1);
               QCoreApplication::processEvents();  // the rows are read when none waits any more
           }),
           goal);
    // The counters 1 to 4 come from the remainder by 4 and get equal shares, so one of them has
    // 300,000 / 4 = 75,000 rows.
    EXPECT_EQ(list.count(), 75'000);
}

TEST_F(Auxiliary, WeighedLines) {
    // i/3 is a whole-number division, so three lines in a row share a ticket number and the
    // 600,000 lines make 200,000 tickets.
    sql(numbers(600'000) +
        "insert into tickets(date,hour,nume,numbal,secc,code,plu,vendor,price,amount,codi_pes) "
        "select '09/02/23','10:15',i/3,1,'01',i%10000,i%10000,i%20,9.95,(i%9973)/100.0,'0' from n");
    report("600,000 weighed lines: first page", measure([] { firstPage(InformeLineasPeso()); }),
           {.seconds = 10, .megabytes = 300});
}

TEST_F(Auxiliary, ThreeShops) {
    makeBigShop({.tickets = 20'000, .days = 60});
    const QStringList shops = {"t01", "t02", "t03"};
    QStringList arguments = {"-q", "-r", path("bare.zip")};
    for (const QString& shop : shops) {
        putShop(shop, "x");
        // The small database that putShop made is replaced by the big one; its settings and
        // description files remain.
        copyDatabase(Rutas.RutaBaseDatos, path(shop + "/dbasevekta.mdb"));
        arguments.append(path(shop));
    }
    // Checked before the timing starts, since without the folder the copies below would only
    // measure failures.
    ASSERT_TRUE(PrepararCarpetaBackup());
    const Cost cost = measure([&] {
        // An empty motivo means that the copy succeeded, so a quick failure can't pass for a good
        // time.
        for (const QString& shop : shops) EXPECT_EQ(CopiarTienda(shop, QDate::currentDate()).motivo, "");
    });
    report("backup of three shops", cost, "zip", measureProgram("zip", arguments), {.times = 2});
}

}  // namespace
