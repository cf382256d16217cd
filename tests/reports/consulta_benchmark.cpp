/*
 * Times the ticket window over a big shop, from its first opening to the year's text report. The
 * steps share one window, so the period left by one is where the next begins. The two heaviest are
 * set against sqlite3 reading the same tables.
 */
#include "tests/reports/mostrador.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"

TEST_F(ConTiquets, AYearOfTickets) {
    makeBigShop();
    shop.close();
    const auto visto = [](const std::function<void()>& trabajo) {
        // Grabbing the window makes its painting part of the measured time.
        return measure([&] {
            trabajo();
            lista().window()->grab();
        });
    };
    report("window with its newest day", visto(ventana), {.seconds = 1});
    ComboBox& desde = ventana().combo("CmbFiltro", Desde);
    // The last entry is the newest day, so count() - 2 is the day before it.
    report("from the day before", visto([&] { desde.setCurrentIndex(desde.count() - 2); }), {.seconds = 0.2});
    ComboBox& hasta = ventana().combo("CmbFiltro", Hasta);
    report("another day", visto([&] { hasta.setCurrentIndex(0); }), {.seconds = 0.2});
    lista().chooseRow(400);
    report("a ticket's lines", visto([] { press(lista(), Qt::Key_Return); }), {.seconds = 0.2});
    EXPECT_EQ(lista("Detalle").count(), 3);

    hasta.setCurrentIndex(hasta.count() - 1);  // a chosen day stays
    const Cost anyo = visto([] { elegir(Desde, "Todos"); });
    EXPECT_EQ(lista().count(), 300'000);
    report("the year listed", anyo, "sqlite3",
           measureSqlite(Rutas.RutaBaseDatos, "select * from cabecera;", path("bare.txt")),
           {.times = 2, .megabytes = 400});

    const Cost escrito = measure([] { click(ventana().button("CmdTxtFich")); });
    EXPECT_EQ(avisos(), "OK...");
    // The report also prints the lines, so here sqlite3 reads tickets too.
    report("the year's text report", escrito, "sqlite3",
           measureSqlite(Rutas.RutaBaseDatos, "select * from cabecera; select * from tickets;",
                         path("bare.txt")),
           {.times = 3});
}
