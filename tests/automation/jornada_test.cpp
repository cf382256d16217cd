/*
 * Runs the real program against a test scale as an outside system would: import the articles, send
 * them, fetch the sales. Every step is a separate start, so state passes from one to the next only
 * through files, the shop's database and the scale. After a step the tests look at the exit
 * status, the env or rec marker and any files left behind. Failures, interruption and a second
 * start at the same time are covered as well as the good day.
 */
#include "core/settings/ficheroparametros.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/automation/marcas.h"
#include "tests/support/content.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"

// A day of a shop whose own system drives this one: it leaves its articles, has them sent and fetches the
// sales, each time with a start of the program, and reads the result from the exit status and the marker.
class Jornada : public WithPrograms {
  protected:
    static constexpr int articulos = 10'000;

    void dejarArticulos(const QString& precio) {
        QStringList lineas{"0001      " + QString("CARNICERIA").leftJustified(21) + "0000",
                           "F001001001" + QString("VACUNO").leftJustified(30)};
        // The code has six digits but the next number only four, so article 10000 gets 010000 and
        // 0000. The price is in hundredths: 01250 arrives at the scale as 12.5.
        for (int codigo = 1; codigo <= articulos; ++codigo)
            lineas += "50" + digits(codigo, 6) + "01" + digits(codigo % 10000, 4) + "0000001" + precio +
                      "W0050" + leftField(QString("ARTICULO " + QString::number(codigo)), 25) + "00000";
        replaceTextLines(path("global.dat"), lineas);
    }

    // Files that a run in progress leaves beside the program.
    QStringList restos() const {
        return QDir(folder.path())
            .entryList({"laststart", "tesselrun.txt", "*journal", "*.tmp", "fifo"}, QDir::Files);
    }
};

TEST_F(Jornada, FromTheFileToTheScaleAndBack) {
    dejarArticulos("01250");
    EXPECT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
    EXPECT_EQ(enTienda("select count(*) from articulo where borrado=0"), QString::number(articulos));
    // The import reports by exit status alone; only sending and fetching leave a marker.
    EXPECT_EQ(marcas(), "");

    EXPECT_EQ(run("TesselQN", {"/01UZ"}), 0);
    EXPECT_EQ(marcas(), "envok.dat");
    EXPECT_EQ(enBalanza("select count(*) from items where code>0"), QString::number(articulos));
    // A single distinct price shows that every article arrived with it, without comparing ten
    // thousand rows.
    EXPECT_EQ(enBalanza("select distinct price from items where code>0"), "12.5");

    dejarArticulos("01199");
    EXPECT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
    EXPECT_EQ(run("TesselQN", {"/01TZ"}), 0);
    EXPECT_EQ(marcas(), "envok.dat");
    EXPECT_EQ(enBalanza("select distinct price from items where code>0"), "11.99");

    EXPECT_EQ(run("TesselQN", {"/01PEEKTOT"}), 0);
    // Only the marker of the last job may remain, or the other system would read the old envok.dat
    // as news.
    EXPECT_EQ(marcas(), "recok.dat");
    EXPECT_EQ(enTienda("select count(*) from cabecera"), "31");
    EXPECT_EQ(restos(), QStringList());
}

TEST_F(Jornada, WithTheScaleSwitchedOff) {
    Parametros.IpVektaQN = "10.0.0.1";  // silent
    GuardarParametros();
    dejarArticulos("01250");
    EXPECT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
    const struct {
        const char *comando, *marca;
    } casos[] = {{"/01UZ", "enverr.dat"}, {"/01TZ", "enverr.dat"}, {"/01PEEKTOT", "recerr.dat"}};
    for (const auto& caso : casos) {
        QElapsedTimer reloj;
        reloj.start();
        EXPECT_EQ(run("TesselQN", {caso.comando}), 1) << caso.comando;
        EXPECT_EQ(marcas(), caso.marca);
        // A silent address gives no refusal, so the job has to give up by itself in reasonable
        // time.
        EXPECT_LT(reloj.elapsed(), 30'000) << caso.comando;
        EXPECT_EQ(restos(), QStringList());
    }
}

TEST_F(Jornada, WhatIsCutOffOrRefusedIsNoSuccess) {
    ASSERT_EQ(run("TesselQN", {"/01TZ"}), 0);
    // The paused database holds the next job at the scale long enough to interrupt it.
    atScale({"bench", "pause", "db"});
    QProcess trabajo;
    trabajo.start(path("TesselQN"), {"/01TZ"});
    // The first run has already logged one "Hay ping:", so the second shows that the new job has
    // reached the scale and is really in progress.
    ASSERT_TRUE(eventually([&] { return readText(path("logtessel.txt")).count("Hay ping:") == 2; }));
    EXPECT_EQ(run("TesselQN", {"/01TZ"}), 1);  // one at a time
    trabajo.terminate();
    ASSERT_TRUE(trabajo.waitForFinished());
    // Status 1 means that the program handled the signal and ended in order, with its marker
    // written and its temporary files gone.
    EXPECT_EQ(trabajo.exitCode(), 1);
    EXPECT_EQ(marcas(), "enverr.dat");
    EXPECT_EQ(restos(), QStringList());
    // The scale has to be released, or later jobs would hang on it.
    atScale({"bench", "resume", "db"});
}

TEST_F(Jornada, TheSampleShopIsTakenWhole) {
    QFile::copy(SAMPLES "/shop/global.dat", path("global.dat"));
    EXPECT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
    EXPECT_EQ(enTienda("select count(*) from articulo"), "42");
    EXPECT_EQ(enTienda("select trim(des_plu1),euros,codi_pes,codi_fam from articulo where codigo=104"),
              "JAMÓN SERRANO CORTADO|22.4|W|2");
    EXPECT_EQ(run("TesselQN", {"/01UZ"}), 0);
    EXPECT_EQ(enBalanza("select name from items where code=401"), "QUESO MANCHEGO CURADO");
}
