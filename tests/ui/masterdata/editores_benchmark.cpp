/*
 * Times the price window on a shop of 10,000 articles and reports each step with its limit, either
 * in seconds or as a multiple of what sqlite3 needs. The steps build on each other: the price is
 * entered for the code typed just before, and the filter is cleared after a key was typed into it.
 */
#include "core/shop/tienda.h"
#include "database/master/familias.h"
#include "platform/forms/rowsbox.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/prices/precios.h"

TEST_F(InProgramFolder, TenThousandPrices) {
    speak(0);
    makeBigShop({.families = 5, .tickets = 0});
    // Grabbing the window forces it to paint, so the time covers what the person waits to see.
    const auto shown = [](auto work) {
        return measure([&] {
            work();
            form<FrmCambiosPrecio>().grab();
        });
    };
    report("price window opens", shown([] { form<FrmCambiosPrecio>().show(); }), {.seconds = 0.3});
    Window& window = opened<FrmCambiosPrecio>();
    EXPECT_EQ(window.get<RowsBox>("Lista").count(), 10'000);
    report("Enter after a code", shown([] { keys("9000\n"); }), {.seconds = 0.05});
    report("Enter after a price", shown([] { keys("2,5\n"); }), {.seconds = 0.05});
    report("a key in the filter", shown([&] { type(window.text("Text1"), "1"); }), {.seconds = 0.1});
    // Clearing the filter fills the whole list again. The same articles read by sqlite3 are the
    // measure, with a factor of 5.
    report("list filled", measure([&] { window.text("Text1").clear(); }), "sqlite3",
           measureSqlite(Rutas.RutaBaseDatos,
                         "select codigo,plu,des_plu1,euros,prc100g,label1,label2,codi_fam from articulo"
                         " where borrado=0 and codi_ident=1 order by codigo;"),
           {.times = 5});
    closeWindows();
    // 10,000 articles in five families make 2,000 each. They stay in the table and are only
    // marked.
    report("family of 2,000 deleted", measure([] { BorrarFamilia(1); }), {.seconds = 1});
    EXPECT_EQ(Tienda().value("select count(*) from articulo where borrado<>0"), Value(2000));
}
