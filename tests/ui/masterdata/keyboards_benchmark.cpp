/*
 * Measures how long the key window takes to open, to change page or table and to store a key when
 * 5000 keys are laid out, and compares placing keys through PonerEnTecla with the sqlite3 program
 * running like statements on a copy of the database. Checks on the tables make sure that the
 * measured work was really done.
 */
#include "core/shop/tienda.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/ui/masterdata/teclado.h"
#include "ui/masterdata/keyboards/keyboards.h"

TEST_F(InProgramFolder, FiveThousandKeys) {
    speak(0);
    makeBigShop({.families = 10, .tickets = 0});
    const Database shop = Tienda();
    // Integer division gives ten articles the same position: codes 1 to 10 get 1, and 4991 to 5000
    // get 500.
    shop.execute("update articulo set posicion=case when codigo<=5000 then (codigo+9)/10 else 0 end");
    shop.execute(
        "insert into teclas(codi_ident,secc_maqui,tabla,codi_tec,codigo,prog_tec)"
        " select 1,1,codi_fam,posicion,codigo,'VEKTA' from articulo where posicion<>0");

    const auto shown = [](auto work) {
        return measure([&] {
            work();
            // Grabbing the window forces it to be painted, so drawing is part of the measured
            // time.
            form<FrmTeclas2T>().grab();
        });
    };
    report("key window opens", shown([] { form<FrmTeclas2T>().show(); }), {.seconds = 0.3});
    Window& window = opened<FrmTeclas2T>();
    report("another page", shown([&] { window.button("CmdSiguiente").press(); }), {.seconds = 0.05});
    report("another table", shown([&] { window.combo("CmbTabla").setCurrentIndex(1); }), {.seconds = 0.05});
    window.goTo(window.text("TxtTecla", 0));
    report("a key stored", shown([] { keys("9001\n"); }), {.seconds = 0.05});
    EXPECT_EQ(shop.value("select posicion from articulo where codigo=9001"), Value(1));
    closeWindows();

    const QString copy = path("copy.mdb");
    // Copied before any key is placed, so both sides start from the same data.
    QFile::copy(Rutas.RutaBaseDatos, copy);
    // Key 500 gets article 5002, beyond the 5000 that already have a key.
    const auto codeOn = [](int key) { return 10 * key + 2; };
    QString script;
    for (int key = 500; key <= UltimaTecla; ++key)
        script +=
            u"begin; insert into teclas(codi_ident,secc_maqui,tabla,codi_tec,codigo,prog_tec) "
            u"values(1,1,3,%1,%2,'VEKTA');"
            " update articulo set posicion=%1,onkey=-1,tran_plu='-' where codigo=%2; commit;\n"_qs.arg(key)
                .arg(codeOn(key));
    const Cost placing = measure([&] {
        for (int key = 500; key <= UltimaTecla; ++key)
            PonerEnTecla({{.mostrador = 1}, 3}, key, codeOn(key), false);
    });
    report("500 keys placed", placing, "sqlite3", measureSqlite(copy, script), {.times = 3});
    // Keys 1 to 499 stay and key 500 is replaced, so the table ends up full without a second live
    // row for any key.
    EXPECT_EQ(shop.value("select count(*) from teclas where tabla=3 and borrado=0"), Value(UltimaTecla));
}
