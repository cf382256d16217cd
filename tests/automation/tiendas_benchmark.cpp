/*
 * Measures how shop 1 passes its articles to other shops, once table by table and once by way of
 * global.dat. transferir picks the shops and runs the program; each test compares the time with
 * another way of doing the same work, and the memory for ten shops with that for two.
 */
#include "tests/automation/cadena.h"
#include "tests/support/benchmark.h"

class Transferencia : public Cadena {
  protected:
    // Shop 1 gets 10,000 articles, and the ten that receive them begin with one each.
    Transferencia() {
        abrir(1, 1, 10'000);
        for (int tienda = 2; tienda <= 11; ++tienda) abrir(tienda, 1, 1);
    }

    Cost transferir(int destinos) {
        // The comparison gives 1 or 0. Shop 1 sends and is in the group too, hence the plus 1: two
        // destinations mean shops 1 to 3.
        Database::open(path("tiendas.mdb")).execute("update grupos set grp=(tienda<=?)", {destinos + 1});
        return measureProgram(path("TesselQN"), {"TRANS001"});
    }
};

TEST_F(Transferencia, ByTables) {
    placeMarker(path("transfertable.cfg"));
    base(1).execute("update articulo set tran_plu='*'");  // sent, as in a shop at work
    transferir(10);                                       // all measures replace full tables
    // The same copying in plain SQL, one transaction for each shop, as the yardstick for the time.
    QString guion;
    for (int tienda = 2; tienda <= 11; ++tienda) {
        guion += "attach '" + de(tienda, "dbasevekta.mdb") + "' as t; begin;";
        for (const char* tabla :
             {"iva", "fam_code", "familias", "articulo", "teclas", "text15", "lintxt2040", "tramos"})
            guion += u"delete from t.%1; insert into t.%1 select * from main.%1;"_qs.arg(tabla);
        guion += "commit; detach t;\n";
    }
    const Cost diez = transferir(10);
    report("10,000 articles to ten shops, by tables", diez, "sqlite3",
           measureSqlite(de(1, "dbasevekta.mdb"), guion), {.times = 3});
    report("the same, memory", diez, "two shops", transferir(2), {.megabytesMore = 10});
    EXPECT_EQ(content(base(11), "select count(*) from articulo"), "10000");
}

TEST_F(Transferencia, ByFile) {
    base(1).execute("delete from articulo where plu>9999");  // the file has four digits for it
    // Extra shops for the single imports, beyond the range that transferir(10) reaches.
    for (const int tienda : {12, 13, 14}) abrir(tienda, 0, 1);
    const Cost diez = transferir(10);
    EXPECT_EQ(content(base(11), "select count(*) from articulo"), "9999");
    Cost importar;
    for (const int tienda : {12, 13, 14}) {
        const Cost una = measureProgram(path("TesselQN"), {u"/%1GLOBAL"_qs.arg(tienda)});
        // Three imports stand for ten: at 2 s each they add up to 6 * 10 / 3 = 20 s. Memory is not
        // added up, since the imports run one after another.
        importar = {importar.seconds + una.seconds * 10 / 3, una.megabytes};
    }
    report("9,999 articles to ten shops, by global.dat", diez, "ten imports (from three)", importar,
           {.times = 1.5});
    report("the same, memory", diez, "two shops", transferir(2), {.megabytesMore = 10});
}
