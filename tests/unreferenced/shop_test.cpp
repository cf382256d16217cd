/*
 * Tests small helpers against a real shop database: a recordset that survives failing queries, the
 * check whether a row can be put in edit, and a few conversions.
 */
#include "tests/support/shop.h"

#include "platform/files/textfile.h"
#include "tests/support/otherprogram.h"
#include "unreferenced/shop/editar.h"
#include "unreferenced/shop/recordnet.h"
#include "unreferenced/shop/valores.h"

namespace {

class UnreferencedShop : public InShop {};

TEST_F(UnreferencedShop, RecordNetKeepsItsRowsWhenAQueryFails) {
    shop.execute("delete from iva");
    for (int i = 0; i < 3; ++i) shop.execute("insert into iva(tipo,valor) values(?,?)", {i, i * 10.5});
    RecordNet rows;
    EXPECT_TRUE(rows.Eof());
    rows.OpenRecordset("select * from IVA where tipo>?", {0});
    EXPECT_EQ(rows.Fields("VALOR").number(), 10.5);
    rows.Movenext();
    // The failing query is logged and leaves both rows and position alone: the current row is
    // still the one with 2 * 10.5 = 21.
    rows.OpenRecordset("select * from ninguna");
    EXPECT_EQ(rows.Fields("valor").number(), 21);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("ninguna"));
    rows.Movenext();
    // Moving on from the end is allowed and stays at the end.
    rows.Movenext();
    EXPECT_TRUE(rows.Eof());
    rows.OpenRecordset("select * from iva where tipo=9");
    EXPECT_TRUE(rows.Eof());
}

TEST_F(UnreferencedShop, ARowIsPutInEditOrRefused) {
    shop.execute("insert into equipos(numero_eqp) values(1)");
    Recordset rows = shop.query("select * from equipos");
    ASSERT_TRUE(EditarRegistro(rows));
    rows["modelo"] = 100;
    rows.update();
    EXPECT_EQ(shop.value("select modelo from equipos"), Value(100));

    Recordset none, past = shop.query("select * from equipos where numero_eqp=9");
    Recordset reading = Database::open(Rutas.RutaBaseDatos, true).query("select * from equipos");
    // These have no query at all, no current row, and a database opened for reading only.
    for (Recordset* refused : {&none, &past, &reading}) EXPECT_FALSE(EditarRegistro(*refused));

    const OtherProgram other([](auto ready) {
        const Database db = Database::open(Rutas.RutaBaseDatos);
        const Transaction work(db);
        db.execute("update equipos set modelo=1");
        // Ready is told only after the update, when the transaction already holds the write lock.
        // It is then kept, uncommitted, for ten seconds.
        ready();
        usleep(10'000'000);
    });
    const Database waiting = Database::open(Rutas.RutaBaseDatos);
    // The short wait makes the refusal come while the other program still holds its lock.
    waiting.setWait(50);
    Recordset locked = waiting.query("select * from equipos");
    EXPECT_FALSE(EditarRegistro(locked));
}

TEST_F(UnreferencedShop, SmallValues) {
    EXPECT_EQ(FormatearFechaBarras("05-03-2024"), "05/03/24");
    EXPECT_EQ(ValorCasilla(-1), 1);
    EXPECT_EQ(ValorCasilla(0), 0);
    CerrarBaseDatos(shop);
    EXPECT_FALSE(shop.isOpen());
}

}  // namespace
