/*
 * Times the heavy paths over a whole year of sales: the sdf files, the search for pending tickets,
 * the totals files and the upload of 2,000 tickets by FTP, which is set against curl. The order
 * matters, because the sdf export marks the tickets and so leaves the search nothing to find.
 */
#include "interchange/tickets/sdf.h"
#include "interchange/tickets/zerbal.h"
#include "interchange/totals/totales.h"
#include "scale/files/ftp.h"
#include "tests/automation/endofday/noche.h"
#include "tests/support/benchmark.h"

TEST_F(Noche, AYearOfSales) {
    makeBigShop();
    report("sdf files of a whole year", measure([] { EXPECT_FALSE(ExportarTiquetsSdf().fallo); }),
           {.megabytes = 150});
    EXPECT_EQ(enTienda("select count(*) from tickets where reserv3<>'SI'"), "0");

    const auto buscar = [] { EXPECT_TRUE(Zerbal_EnviaTiquetsPendientes()); };
    report("look for pending tickets, none", fastestOf(5, [&] { return measure(buscar); }),
           {.seconds = 0.005});

    const QDate ayer = QDate::currentDate().addDays(-1);
    report("totals file, a year never written",
           measure([&] { EscribirTotalesDat(false, ayer.addDays(-1), {}); }));
    report("one day's totals file", measure([&] { EscribirTotalesDat(false, ayer, {}); }), {.seconds = 0.5});
    EXPECT_GT(readText(path("totales.dat")).count("CTQ "), 800);

    Tienda().execute("update cabecera set reserv3='NO' where rowid<=2000");
    // Three lines belong to each ticket, so 6,000 lines go with the 2,000 headers.
    Tienda().execute("update tickets set reserv3='NO' where rowid<=6000");
    const Cost coste = measure(buscar);
    DesconectarFtpConfigurado();
    const QStringList nombres = enCarpeta(servidor);
    EXPECT_EQ(nombres.size(), 2000);
    QStringList orden{"user = dezazez:" + LeerClaveBalanza(), "silent"};
    for (const QString& nombre : nombres) {
        // Curl sends the same files to the same server, so their names have to be free again.
        removeFile(servidor + nombre);
        orden << "upload-file = " + path("exporta/" + nombre) << "url = ftp://127.0.0.1/";
    }
    replaceTextLines(path("curl.txt"), orden);
    report("2,000 ticket files by FTP", coste, "curl", measureProgram("curl", {"-K", path("curl.txt")}),
           {.times = 3});
}
