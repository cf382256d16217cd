/*
 * Tests making, deleting and restoring backups of the shop's database, on real files in a folder
 * of its own. Each test starts with one article, number 7 at 1.5, so that the price read from a
 * file tells which state of the shop it holds. Other programs that hold or change the database are
 * played by OtherProgram, whose function calls ready() once the database is in the state that the
 * test needs.
 */
#include "admin/backup/copias.h"

#include "core/texts/textos.h"
#include "platform/data/filecare.h"
#include "platform/files/textfile.h"
#include "scale/link/monitor.h"
#include "tests/support/content.h"
#include "tests/support/otherprogram.h"
#include "tests/support/shop.h"

namespace {

class Copias : public InProgramFolder {
  protected:
    Copias() {
        CargarTextosIdioma();
        Parametros.RutaBackup = path("copias");
        makeFolder(Parametros.RutaBackup);
        // Marked '*' so that the restore test can see the mark change.
        makeShop().execute("insert into articulo(codigo,euros,tran_plu) values(7,1.5,'*')");
    }
    // The name that a backup of that day should get; zero days is today and -7 a week ago. The
    // zeros are fixed, so the number must have one digit.
    QString copyName(int days, int number) {
        return path("copias/dbase_" + QDate::currentDate().addDays(days).toString("yyMMdd") + "_000" +
                    QString::number(number) + ".mdb");
    }
    // The default is evaluated at each call and so follows the present Rutas.
    QString price(const QString& file = Rutas.RutaBaseDatos) {
        return content(Database::open(file), "select codigo,euros from articulo");
    }
    void setPrice(double price) {
        Database::open(Rutas.RutaBaseDatos).execute("update articulo set euros=?", {price});
    }
};

TEST_F(Copias, AreMadeBesideOtherPrograms) {
    Monitor = {};
    EXPECT_EQ(Realizar_Backup(false), CopiaHecha);
    EXPECT_EQ(Monitor.Lineas, QStringList("Copias de Seguridad : " + QFileInfo(copyName(0, 1)).fileName()));
    {
        const OtherProgram holding([](auto ready) {
            Database shop = Database::open(Rutas.RutaBaseDatos);
            // In this mode SQLite keeps its lock after the commit, until the connection closes.
            // The backup therefore has to outlast the two seconds of sleep, and it must contain
            // article 8, which was committed before.
            shop.execute("PRAGMA locking_mode=EXCLUSIVE");
            Transaction begun(shop);
            shop.execute("insert into articulo(codigo) values(8)");
            begun.commit();
            ready();
            sleep(2);
        });
        EXPECT_EQ(Realizar_Backup(true), CopiaHecha);
    }
    EXPECT_EQ(price(copyName(0, 2)), "7|1.5 / 8|?");
    {
        const OtherProgram writing([](auto ready) {
            Database shop = Database::open(Rutas.RutaBaseDatos);
            // This transaction is never committed. The backup must succeed beside it and must not
            // contain article 9.
            const Transaction begun(shop);
            shop.execute("insert into articulo(codigo) values(9)");
            ready();
            pause();
        });
        EXPECT_EQ(Realizar_Backup(true), CopiaHecha);
    }
    EXPECT_EQ(price(copyName(0, 3)), "7|1.5 / 8|?");
    for (int number = 1; number <= 3; ++number) EXPECT_EQ(databaseFault(copyName(0, number)), "");
}

TEST_F(Copias, TellWhatFailed) {
    Parametros.RutaBackup = " ";
    EXPECT_EQ(Realizar_Backup(true), SinCarpeta);
    // The folder does not exist. The backup must fail without creating it.
    Parametros.RutaBackup = path("disco");
    EXPECT_EQ(Realizar_Backup(true), CopiaFallida);
    EXPECT_FALSE(isFolder(Parametros.RutaBackup)) << "its disk may be missing";
    Parametros.RutaBackup = path("copias");
    removeFile(Rutas.RutaBaseDatos);
    EXPECT_EQ(Realizar_Backup(true), CopiaFallida);
    // A failed backup leaves no file behind, not even an empty one.
    EXPECT_EQ(QDir(path("copias")).entryList(QDir::Files), QStringList());
    // Each of the three failures tells the user once, in this order.
    QStringList told;
    for (const Message& message : person.messages) told.append(message.text);
    EXPECT_EQ(told, (QStringList{LeerTextoIdioma(Txt::FaltaCarpetaCopias),
                                 LeerTextoIdioma(Txt::CarpetaCopiasNoUtilizable),
                                 LeerTextoIdioma(Txt::CarpetaCopiasNoUtilizable)}));
}

TEST_F(Copias, OldOnesAreDeleted) {
    makeFolder(path("copias"));
    for (int days : {-8, -7}) copyDatabase(Rutas.RutaBaseDatos, copyName(days, 1));
    // Names that are nearly those of a backup: without a date, with a word in its place, or with
    // another ending. None of them may be deleted or listed.
    for (const char* other : {"dbase_old.mdb", "dbase_verano_0001.mdb", "dbase_200101_0001.txt"})
        placeMarker(path("copias/") + other);
    // 9999 days are more than 27 years. Counted from 2026 the limit falls in 1998 or 1999, and as
    // two digits these sort after 26, yet both copies must stay.
    Borrar_Copias(9999);  // reaches into the century before
    EXPECT_EQ(CopiasDisponibles().size(), 2);
    Borrar_Copias(7);
    // Left are the three other files and the copy that is exactly seven days old; the one of eight
    // days is gone.
    EXPECT_EQ(QDir(path("copias")).entryList({"*.mdb", "*.txt"}, QDir::Files).size(), 4);
    EXPECT_TRUE(isPlainFile(copyName(-7, 1)));
    EXPECT_EQ(CopiasDisponibles().size(), 1);

    Parametros.RutaBackup = path("no/hay");
    // The missing folder is only told in the log, which is turned on for this.
    Parametros.LogSistema = true;
    Borrar_Copias(7);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("Error de Acceso a Ruta de Backup."));
}

// Returns 0 if the copy was restored, otherwise the number of the database error. Other exceptions
// pass through and fail the test.
int refusal(const QString& copy) {
    try {
        RestaurarCopia(copy);
        return 0;
    } catch (const DatabaseError& error) {
        return error.number;
    }
}

TEST_F(Copias, ArePutBackOrChangeNothing) {
    Realizar_Backup(true);
    const QString copy = CopiasDisponibles()[0].fichero;
    // Now the copy has 1.5 and the shop 2, so the price shows which of them is in place.
    setPrice(2);

    // One copy is cut to half its size; the other is a sound database without the shop's tables.
    const QString half = path("copias/dbase_200101_0001.mdb"), foreign = path("copias/dbase_200101_0002.mdb");
    ASSERT_TRUE(QFile::copy(copy, half));
    QFile::resize(half, QFileInfo(half).size() / 2);
    Database::create(foreign).execute("create table otra(x)");
    EXPECT_NE(refusal(half), 0);
    EXPECT_EQ(refusal(foreign), DatabaseError::NoTable);
    {
        const OtherProgram open([](auto ready) {
            const Database shop = Database::open(Rutas.RutaBaseDatos);
            ready();
            pause();
        });
        EXPECT_EQ(refusal(copy), DatabaseError::InUse);
    }
    // After all three refusals the shop still has its own price.
    EXPECT_EQ(price(), "7|2");
    EXPECT_EQ(refusal(copy), 0);
    EXPECT_EQ(price(), "7|1.5");
    setPrice(3);
    EXPECT_EQ(refusal(copy), 0);
    // Each restore keeps the replaced database under the next number: the first holds price 2, the
    // second price 3. The log names the file.
    for (int time = 1; time <= 2; ++time) {
        const QString former = path(u"dbasevekta-%1.mdb"_qs.arg(time));
        EXPECT_EQ(price(former), u"7|%1"_qs.arg(time + 1));
        EXPECT_TRUE(person.logged.join(u' ').contains(former));
    }
    // The copy was made with '*', so the restore itself must have changed the mark.
    EXPECT_EQ(content(Database::open(Rutas.RutaBaseDatos), "select tran_plu from articulo"), "-")
        << "the scales have the later price";
    EXPECT_TRUE(isPlainFile(copy));
    // No working file of the restore may stay behind.
    EXPECT_EQ(QDir(folder.path()).entryList({"*restaurar*"}), QStringList());
}

}  // namespace
