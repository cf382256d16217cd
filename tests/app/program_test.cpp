/*
 * Runs the real main program in a folder of its own and judges it by its exit code and the files
 * it leaves. The tests cover kills during the start, a second start while the first is at work,
 * and a damaged settings file. Marker files steer the program: with soloformato it prepares its
 * files and ends, which gives the tests a start that finishes by itself.
 */
#include "tests/support/program.h"

#include "core/settings/ficheroparametros.h"
#include "core/shop/pendientes.h"
#include "core/texts/textos.h"
#include "langqn/txt/cycle.h"
#include "platform/data/database.h"
#include "platform/data/filecare.h"
#include "platform/files/textfile.h"
#include "tests/support/script.h"
#include "tests/support/shop.h"

class Program : public WithPrograms {
  protected:
    // Tells whether the run ended with 0, and checks that the order has been taken away and no
    // trace of a running program is left. After a kill this is also the run that has to repair.
    bool formatRun() {
        placeMarker(path("soloformato"));
        const bool ended = run("TesselQN") == 0;
        for (const char* file : {"soloformato", "laststart", "tesselrun.txt"})
            EXPECT_FALSE(isPlainFile(path(file)));
        return ended;
    }

    // Makes codes 1 to count in one statement, each priced at a hundredth of its code: article 250
    // costs 2.50.
    void stockArticles(int count) {
        Database::open(Rutas.RutaBaseDatos)
            .execute(
                "with n(i) as (select 1 union all select i+1 from n where i<?) insert into "
                "articulo(codigo,plu,des_plu1,precio) select i,i,'Articulo '||i,i/100.0 from n",
                {count});
    }

    qint64 stockedArticles() const {
        return Database::open(Rutas.RutaBaseDatos).value("select count(*) from articulo").whole();
    }

    // A program that stays in its start: its archiver waits.
    void startAndStay(QProcess& program) {
        Parametros.DiasTotales = 5;
        GuardarParametros();
        // Takes the place of the archiver and sleeps. Once the fifo file exists, the program has
        // come as far as ordering the archiving.
        makeScript(path("dupliva"), "exec sleep 60\n");
        program.start(path("TesselQN"), {});
        ASSERT_TRUE(eventually([&] { return isPlainFile(path("fifo")); }));
    }
};

TEST_F(Program, ComesBackFromAKillAtAnyMoment) {
    QElapsedTimer clock;
    clock.start();
    ASSERT_TRUE(formatRun());
    const qint64 whole = clock.elapsed();
    constexpr int kills = 12;
    // The first round makes everything from nothing, so the files are deleted before each kill.
    // The second starts over a stocked shop, where no article may be lost.
    for (bool full : {false, true}) {
        if (full) stockArticles(2000);
        for (int i = 0; i < kills; ++i) {
            if (!full) {
                deleteDatabase(Rutas.RutaBaseDatos);
                removeFile(Rutas.RutaParametros);
            }
            placeMarker(path("soloformato"));
            // Spreads the kills evenly over the time of a whole run: for 600 ms they fall at 0,
            // 50, 100 and so on up to 550.
            killAfter("TesselQN", {}, whole * i / kills);
            ASSERT_TRUE(formatRun()) << i;
            EXPECT_EQ(databaseFault(Rutas.RutaBaseDatos), "") << i;
            EXPECT_EQ(stockedArticles(), full ? 2000 : 0) << i;
            EXPECT_EQ(readTextLines(Rutas.RutaParametros).size(), 147) << i;
        }
    }
}

TEST_F(Program, RunsOnceInAFolder) {
    QProcess first;
    startAndStay(first);
    const QStringList files = QDir(folder.path()).entryList();
    const qsizetype lines = readTextLines(path("logtessel.txt")).size();
    EXPECT_EQ(run("TesselQN"), 1);
    const QStringList log = readTextLines(path("logtessel.txt"));
    // The refused start may add this one line to the log and must leave the list of files as it
    // was.
    EXPECT_EQ(log.size(), lines + 1);
    EXPECT_TRUE(log.last().endsWith("-->Detectada Instancia Previa..."));
    EXPECT_EQ(QDir(folder.path()).entryList(), files);
    // The order of a refused start is not left for the next one.
    replaceTextLines(path("multistart.ord"), {"0", "a.ini", "a.mdb", "Centro", "00", "1", "admin"});
    EXPECT_EQ(run("TesselQN"), 1);
    EXPECT_EQ(QDir(folder.path()).entryList(), files);

    // Nor does it take away what the run at work has left for somebody.
    for (const char* result : {"envok.dat", "recok.dat"}) placeMarker(path(result));
    // This result is made a day old while recok.dat stays fresh. The refused start clears away
    // only the old one.
    QFile older(path("envok.dat"));
    ASSERT_TRUE(older.open(QIODevice::ReadWrite) &&
                older.setFileTime(QDateTime::currentDateTime().addDays(-1), QFile::FileModificationTime));
    EXPECT_EQ(run("TesselQN", {"/01TZ"}), 1);
    EXPECT_EQ(QDir(folder.path()).entryList({"env*.dat", "rec*.dat"}), QStringList("recok.dat"));

    // The main window tells what nobody else would.
    for (const char* command :
         {"/AR01", "/01PEEKTOT", "/01SZ", "/01EZ", "/01sz", "/01TOTDAT203/03/26", "/01TOTDAT2"})
        EXPECT_EQ(run("TesselQN", {command}), 1);
    QStringList refused;
    for (const QString& note : readTextLines(path("pendientes.txt"))) refused << note.section(u'\t', 0, 0);
    // The latest refusal stands first. The repeated /01sz differs only in case and neither adds a
    // line nor moves the old one. /AR01, /01PEEKTOT and the order with a date have no line of
    // their own.
    EXPECT_EQ(refused, QStringList({"/01TOTDAT2", "/01EZ", "/01SZ"}));
    CargarTextosIdioma();
    EXPECT_TRUE(TextoPendientes().startsWith(LeerTextoIdioma(Txt::ComandosSinHacer) + "/01TOTDAT2 ("))
        << qPrintable(TextoPendientes());
    EXPECT_FALSE(TextoPendientes().contains("/01EZ")) << "the next import comes in time, mostly";

    // With both markers the start goes through and ends with 0, although the first program is
    // still running in the folder.
    placeMarker(path("reinit.slave"));
    placeMarker(path("soloformato"));
    EXPECT_EQ(run("TesselQN"), 0);
    EXPECT_FALSE(isPlainFile(path("reinit.slave")));

    // Asked to end by the system, it ends in order.
    first.terminate();
    ASSERT_TRUE(first.waitForFinished());
    EXPECT_EQ(first.exitCode(), 0);
    EXPECT_FALSE(isPlainFile(path("laststart")));
}

TEST_F(Program, ADamagedSettingsFileMakesNoDatabase) {
    // One line stands where the program expects its full settings. It must stop before it makes a
    // database from them.
    replaceText(Rutas.RutaParametros, "\"12\",\"\"\r\n");
    EXPECT_EQ(run("TesselQN"), 1);
    EXPECT_FALSE(isPlainFile(Rutas.RutaBaseDatos));
}
