/*
 * Runs the whole program as users start it and checks what it leaves in its folder. One test loses
 * the settings file between two starts, the other has old data waiting at a start with user logins
 * turned on. The program sees only files, so settings must be saved before it runs.
 */
#include "admin/users/usuarios.h"
#include "core/settings/ficheroparametros.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/program.h"
#include "tests/support/shop.h"

namespace {

using ProgramWithUsers = WithPrograms;

TEST_F(ProgramWithUsers, OutliveALostSettingsFile) {
    const auto start = [&] {
        // The marker is placed anew before each start.
        placeMarker(path("soloformato"));
        return run("TesselQN");
    };
    ASSERT_EQ(start(), 0);
    // Neither the group nor others may read the two files.
    for (const char* file : {"pass.sec", "etc/cuentas.ini"})
        EXPECT_EQ(QFile::permissions(path(file)) & (QFile::ReadGroup | QFile::ReadOther), 0) << file;
    ASSERT_EQ(GuardarUsuario({.Nombre = "admin", .Clave = "propia"}, "admin"), FaltaUsuario::Ninguna);
    removeFile(Rutas.RutaParametros);
    ASSERT_EQ(start(), 0);
    // The password set before the loss still opens the account, so the second start has not put
    // back a default one.
    EXPECT_TRUE(Entrar("admin", "propia"));
}

TEST_F(ProgramWithUsers, OldDataGoesAtTheStartAndNobodyComesInWithoutALogin) {
    const QDate today = QDate::currentDate();
    Parametros.UsuariosActivos = true;
    Parametros.DiasTotales = 5;
    Parametros.DiasBackup = 7;
    Parametros.RutaBackup = path("copias");
    GuardarParametros();
    makeFolder(path("copias"));
    const auto copy = [&](int days) {
        return path("copias/dbase_" + today.addDays(-days).toString("yyMMdd") + "_0001.mdb");
    };
    // One copy exactly at the limit of DiasBackup and one a day beyond it.
    for (int days : {7, 8}) placeMarker(copy(days));
    {
        const Database shop = makeShop();
        for (int days : {4, 5, 6})
            shop.execute("insert into gtsecs(fecha) values(?)", {today.addDays(-days)});
    }
    EXPECT_EQ(run("TesselQN"), 0);
    // The start has left its own mark, but not the file of a running program.
    EXPECT_TRUE(isPlainFile(path("laststart")) && !isPlainFile(path("tesselrun.txt")));
    // The two limits differ at the edge: totals exactly five days old go, while a copy exactly
    // seven days old stays.
    EXPECT_EQ(content(Database::open(Rutas.RutaBaseDatos), "select fecha from gtsecs"),
              today.addDays(-4).toString(Qt::ISODate));
    EXPECT_TRUE(isPlainFile(copy(7)) && !isPlainFile(copy(8)));
}

}  // namespace
