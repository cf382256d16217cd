#include "app/start/main.h"
#include "app/start/marcas.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/basetrabajo.h"
#include "core/shop/grupos.h"
#include "database/create/basevacia.h"
#include "platform/data/database.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"
#include "tests/support/script.h"

class Arranque : public InProgramFolder {
  protected:
    Arranque() { workGoesOn = true; }

    // The start up to the end of the program.
    int run() {
        try {
            Main();
        } catch (const ProgramEnded& end) {
            return end.status;
        }
        return -1;
    }

    QStringList logTexts() const {
        QStringList texts;
        for (const QString& line : readTextLines(path("logtessel.txt"))) texts.append(line.section("-->", 1));
        return texts;
    }
};

TEST_F(Arranque, SwitchesByFiles) {
    for (const char* file : {"nolog", "quenfor.txt", "asigfam.cfg"}) placeMarker(path(file));
    QDir(folder.path()).mkdir("pirvel");  // a folder doesn't count
    replaceText(path("pathmaj.txt"), "  \\\\srv\\maj  \r\nx");
    LeerMarcas();
    LeerRutaMaj();
    EXPECT_TRUE(Marcas.SinLog && Marcas.SoloTotalesSeccion && Marcas.ModoQuenfor && Marcas.TiqueUnico);
    EXPECT_TRUE(Marcas.AsignacionFamilias);
    EXPECT_FALSE(Marcas.ModoPirvel || Marcas.ModoSilvor);
    EXPECT_TRUE(Rutas.EnlaceMaj);
    EXPECT_EQ(Rutas.RutaMaj, "\\\\srv\\maj");

    EXPECT_EQ(NombreEjecutable(path("tienda.cfg")), "RAROZUVIDAD.EXE");
    placeMarker(path("tessel.exe"));
    EXPECT_EQ(NombreEjecutable(path("tienda.cfg")), "tessel.exe");
    replaceText(path("tienda.cfg"), "Luis\r\n#TRUE#\r\n");
    EXPECT_EQ(NombreEjecutable(path("tienda.cfg")), "rarozuvidad.exe");
}

TEST_F(Arranque, WorkDatabaseAndTemplates) {
    QDir(folder.path()).mkdir("etc");
    replaceText(path("x.fia"), "new");
    replaceText(path("etc/x.fia"), "old");
    QFile::link("/proc/self/mem", path("unreadable.fia"));
    CrearBaseTrabajo();
    EXPECT_EQ(readText(path("etc/x.fia")), "new");
    EXPECT_TRUE(isPlainFile(path("unreadable.fia")));
    EXPECT_FALSE(isPlainFile(path("x.fia")));
    const QString work = path("dirtmpvekta/tmp.mdb");
    {
        const Database db = Database::open(work);
        const std::pair<const char*, int> tables[] = {{"consart", 47}, {"Totales", 39},   {"Pedido", 4},
                                                      {"PedInv", 6},   {"Inventario", 4}, {"Tiendas", 7}};
        for (const auto& [name, columns] : tables) EXPECT_EQ(db.columns(name).size(), columns) << name;
        db.execute("insert into Tiendas(Numero) values('1')");
    }
    CrearBaseTrabajo();
    EXPECT_EQ(Database::open(work).value("select count(*) from Tiendas").whole(), 0);
}

TEST_F(Arranque, TheFormatRunMakesAShopAndEnds) {
    placeMarker(path("soloformato"));
    EXPECT_EQ(run(), 0);
    for (const char* file : {"soloformato", "laststart", "tesselrun.txt"})
        EXPECT_FALSE(isPlainFile(path(file))) << file;
    const QString database = Rutas.RutaBaseDatos;
    const QStringList log = logTexts();
    const qsizetype settings = log.indexOf("Función Crea_fichero_ini");
    const qsizetype made = log.indexOf("Creación Base General. Tienda:0 Nombre:" + database);
    const qsizetype upgraded = log.indexOf("Se revisa si necesario Actualizar: " + database);
    EXPECT_TRUE(0 < settings && settings < made && made < upgraded && upgraded < log.size() - 1);
    EXPECT_EQ(log.value(made + 1), "crea_cliente");
    EXPECT_TRUE(Database::open(database).hasTable("articulo"));

    // A command that is not done has failed.
    placeMarker(path("soloformato"));
    Estado.LineaComandos = QStringList("/01TZ");
    EXPECT_EQ(run(), 1);
    EXPECT_TRUE(isPlainFile(path("enverr.dat")));
    for (const char* file : {"soloformato", "laststart", "tesselrun.txt"})
        EXPECT_FALSE(isPlainFile(path(file))) << file;
    EXPECT_EQ(logTexts().filter("soloformato: ").size(), 1);
}

TEST_F(Arranque, ADatabaseLaidBesideTakesTheFreePlace) {
    CrearBaseVacia();
    Database::open(Rutas.RutaBaseDatos).execute("insert into articulo(codigo) values(77)");
    QFile::rename(Rutas.RutaBaseDatos, path("new.dbasevekta.mdb"));
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(run(), -1);
        EXPECT_EQ(Database::open(Rutas.RutaBaseDatos).value("select codigo from articulo").whole(), 77);
        EXPECT_FALSE(isPlainFile(path("new.dbasevekta.mdb")));
        Database::create(path("new.dbasevekta.mdb")).createTable("t", {{"x"}});
    }
    // It is still there when the shop's own turns out to be unusable.
    Database::open(Rutas.RutaBaseDatos).dropTable("iva");
    EXPECT_EQ(run(), 1);
    EXPECT_TRUE(isPlainFile(path("new.dbasevekta.mdb")));
}

TEST_F(Arranque, MendsOfOlderData) {
    CrearBaseVacia();
    {
        const Database db = Database::open(Rutas.RutaBaseDatos);
        db.execute(
            "insert into articulo(codigo,des_plu1,des_plu2) values(1,'Abcdefghijklmnopqrstuvwxyz',' ')");
        db.execute(
            "insert into articulo(codigo,des_plu1,des_plu2) values(2,'Abcdefghijklmnopqrstuvwxyz','two')");
        db.execute("insert into fam_code(codi_fam,[index]) values(5,9)");
        db.execute("insert into familias(codi_fam,[index]) values(5,0)");
        db.execute("insert into familias(codi_fam,[index]) values(5,3)");
        db.execute("insert into cabecera(reserv3) values('NO')");
        db.execute("insert into tickets(reserv3) values('--')");
    }
    placeMarker(path("adaptafam"));
    placeMarker(path("marcaTqt.txt"));
    EXPECT_EQ(run(), -1);
    EXPECT_TRUE(Estado.SistemaLibre);
    const Database db = Database::open(Rutas.RutaBaseDatos);
    const auto list = [&](const char* sql) { return db.value(sql).text(); };
    EXPECT_EQ(list("select group_concat(des_plu1||'/'||des_plu2) from articulo"),
              "Abcdefghijklmnopqrstuvwxy/Abcdefghijklmnopqrstuvwxyz,Abcdefghijklmnopqrstuvwxy/two");
    EXPECT_EQ(list("select group_concat([index]) from familias"), "9,3");
    EXPECT_EQ(list("select txt_fam from fam_code where codi_fam=1"), "DPT. 1");
    EXPECT_EQ(list("select reserv3 from cabecera") + list("select reserv3 from tickets"), "SI--");
    for (const char* file : {"adaptafam", "marcaTqt.txt"}) EXPECT_FALSE(isPlainFile(path(file))) << file;
    for (const char* file : {"adaptado", "des2", "laststart"}) EXPECT_TRUE(isPlainFile(path(file))) << file;
}

TEST_F(Arranque, OldDataIsPurgedOnlyAfterItWasArchived) {
    CrearBaseVacia();
    Parametros.DiasTotales = 5;
    Parametros.DiasBackup = 7;
    Parametros.RutaBackup = path("copias");
    GuardarParametros();
    makeFolder(path("copias"));
    const QString oldBackup = path("copias/dbase_200101_0001.mdb");
    const QString newestBackup = path("copias/dbase_200102_0001.mdb");
    placeMarker(oldBackup);
    placeMarker(newestBackup);
    const auto sellDaysAgo = [](int days) {
        Database::open(Rutas.RutaBaseDatos)
            .execute("insert into cabecera(d_fecha) values(?)", {QDate::currentDate().addDays(-days)});
    };
    const auto tickets = [] {
        return Database::open(Rutas.RutaBaseDatos).value("select count(*) from cabecera").whole();
    };
    Database::open(Rutas.RutaBaseDatos)
        .execute("insert into descuentos(fecha) values(?)", {QDate::currentDate().addDays(-5)});
    sellDaysAgo(5);
    sellDaysAgo(4);
    const auto archiver = [&](const QString& script) { makeScript(path("dupliva"), script); };
    archiver("exit 1");
    run();
    EXPECT_EQ(tickets(), 2);
    EXPECT_FALSE(isPlainFile(oldBackup));
    EXPECT_TRUE(isPlainFile(newestBackup));
    EXPECT_TRUE(logTexts().contains("Borrar_Copias: borrada " + oldBackup));
    archiver("exit 0");
    run();
    EXPECT_EQ(tickets(), 2) << "one may have come since the archiver ran";
    EXPECT_EQ(logTexts().filter("Filas: descuentos 1").size(), 1);
    placeMarker(path("nover1.txt"));
    run();
    Estado.LineaComandos = QStringList("/X");
    removeFile(path("nover1.txt"));
    run();
    EXPECT_EQ(tickets(), 2);

    // A shop that keeps its months has lost its archiver; for any other the setting means just what it says.
    Estado.LineaComandos.clear();
    removeFile(path("dupliva"));
    makeFolder(path("S"));
    run();
    EXPECT_EQ(tickets(), 2);
    QDir().rmdir(path("S"));
    run();
    EXPECT_EQ(tickets(), 1);
    EXPECT_EQ(logTexts().filter("dupliva.exe not found").size(), 2);
}

TEST_F(Arranque, ALauncherThatCannotBeStartedIsTold) {
    placeMarker(path("tesselmulti.exe"));
    EXPECT_EQ(run(), 1);
    EXPECT_TRUE(person.messages.value(0).text.contains("tesselmulti.exe"));
}

TEST_F(Arranque, WithUsersNobodyPassesWithoutLogin) {
    Parametros.UsuariosActivos = true;
    GuardarParametros();
    EXPECT_EQ(run(), 0);
    EXPECT_FALSE(isPlainFile(path("tesselrun.txt")));
    EXPECT_TRUE(isPlainFile(path("laststart")));
    bool shown = false;
    Areas.PedirLogin = [] { return true; };
    Areas.MostrarPrincipal = [&] { shown = true; };
    EXPECT_EQ(run(), -1);
    EXPECT_TRUE(shown);
}

TEST_F(Arranque, UsersOutliveALostSettingsFile) {
    run();
    const QByteArray users = readFile(path("pass.sec"));
    removeFile(Rutas.RutaParametros);
    run();
    EXPECT_EQ(readFile(path("pass.sec")), users);
}
