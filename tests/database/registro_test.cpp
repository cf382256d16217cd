/*
 * Deletes the current row of a recordset with BorrarRegistro while a second program may hold the
 * database. A short lock is waited out; a lock that lasts too long or a connection that cannot
 * write gives false, and other errors are fatal. OtherProgram runs the writer.
 */
#include "core/shop/registro.h"

#include <QElapsedTimer>

#include "platform/files/textfile.h"
#include "tests/support/otherprogram.h"
#include "tests/support/shop.h"

class Registro : public InProgramFolder {
  protected:
    Registro() { makeShop().execute("insert into equipos(numero_eqp) values(1),(2)"); }

    // Another program writes for so long.
    static auto writer(int milliseconds) {
        return [=](auto ready) {
            const Database db = Database::open(Rutas.RutaBaseDatos);
            const Transaction work(db);
            // The update has to come before ready(): it makes sure that the write lock is held
            // when the test goes on. The lock lasts until work ends with the lambda.
            db.execute("update equipos set modelo=1");
            ready();
            usleep(useconds_t(milliseconds) * 1000);
        };
    }
};

TEST_F(Registro, AWriteWaitsForAnotherProgram) {
    const OtherProgram other(writer(1000));  // a busy machine is slow to come to the timer
    const Database shop = Database::open(Rutas.RutaBaseDatos);
    Recordset rows = shop.query("select * from equipos");
    QElapsedTimer timer;
    timer.start();
    EXPECT_TRUE(BorrarRegistro(rows));
    // The other program holds the lock for 1000 ms, but part of that has passed when the timer
    // starts, so the bound is much lower.
    EXPECT_GE(timer.elapsed(), 200);
    EXPECT_EQ(shop.value("select group_concat(numero_eqp) from equipos"), Value("2"));
    EXPECT_FALSE(isPlainFile(path("logtessel.txt")));
}

TEST_F(Registro, WhatCannotBeWrittenIsRefused) {
    Recordset reading = Database::open(Rutas.RutaBaseDatos, true).query("select * from equipos");
    EXPECT_FALSE(BorrarRegistro(reading));

    // The lock lasts 10 seconds and the connection below waits only 50 ms, so the wait has to run
    // out.
    const OtherProgram other(writer(10'000));
    const Database shop = Database::open(Rutas.RutaBaseDatos);
    shop.setWait(50);
    Recordset locked = shop.query("select * from equipos");
    EXPECT_FALSE(BorrarRegistro(locked));
    EXPECT_FALSE(isPlainFile(path("logtessel.txt")));
}

TEST_F(Registro, AnUnexpectedErrorIsFatal) {
    // No scale has number 9, so the recordset has no current row to delete.
    Recordset past = Database::open(Rutas.RutaBaseDatos).query("select * from equipos where numero_eqp=9");
    EXPECT_TRUE(fatalText([&] { BorrarRegistro(past); }).contains("Critical error while updating recordset"));
}
