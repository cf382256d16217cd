/*
 * Measures whether a year of sales slows down the program, both for an idle job and until its main
 * window shows. The test prepares an empty and a full database, and comparar swaps them in by
 * turns and reports the best time of each. A virtual X server lets the window open without a real
 * screen.
 */
#include "core/settings/ficheroparametros.h"
#include "platform/data/filecare.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"

namespace {

class Arranque : public WithPrograms {
  protected:
    Arranque() {
        GuardarParametros();
        // With -displayfd 1 Xvfb picks a free display and prints its number once it is ready, so
        // reading that line also waits for the server.
        pantalla.start("Xvfb",
                       {"-displayfd", "1", "-noreset", "-nolisten", "tcp", "-screen", "0", "1280x1024x24"});
        EXPECT_TRUE(pantalla.waitForReadyRead());
        display = "DISPLAY=:" + QString::fromLatin1(pantalla.readLine().trimmed());
    }
    ~Arranque() override {
        pantalla.terminate();
        pantalla.waitForFinished();
    }

    Cost trabajoVacio() const { return measureProgram(path("TesselQN"), {"/01KILLSRV"}); }

    Cost hastaLaVentana() {
        const QStringList buscar{display,  "xdotool", "search",     "--onlyvisible",
                                 "--name", "Release", "windowraise"};
        QProcess programa;
        const Cost coste = measure([&] {
            programa.start("env", {display, "QT_QPA_PLATFORM=xcb", path("TesselQN")});
            // xdotool succeeds only when a visible window matches, so the search is repeated until
            // then; its own time is part of the cost.
            EXPECT_TRUE(eventually([&] { return QProcess::execute("env", buscar) == 0; }));
        });
        programa.terminate();
        programa.waitForFinished();
        return coste;
    }

    // The two shops by turns, so that both meet the same load of the machine.
    void comparar(const QString& trabajo, const std::function<Cost()>& medir) {
        const QString tiendas[] = {path("llena.mdb"), path("vacia.mdb")};
        Cost mejor[2];
        for (int vez = 0; vez < 30; ++vez) {
            replaceDatabase(tiendas[vez % 2], Rutas.RutaBaseDatos);
            const Cost coste = medir();
            replaceDatabase(Rutas.RutaBaseDatos, tiendas[vez % 2]);
            // Each shop gets fifteen runs and the fastest counts, since other load can only make a
            // run slower.
            if (vez < 2 || coste.seconds < mejor[vez % 2].seconds) mejor[vez % 2] = coste;
        }
        report(trabajo, mejor[0], "empty shop", mejor[1], {.times = 1.3});
    }

    QProcess pantalla;
    QString display;
};

TEST_F(Arranque, AYearOfSalesIsNotFelt) {
    // The job runs once before the empty shop is set aside, and once on the full shop below, so
    // that neither comparison includes first-time work such as indexing.
    trabajoVacio();
    replaceDatabase(Rutas.RutaBaseDatos, path("vacia.mdb"));
    makeBigShop();
    report("first job, which indexes a year of sales", trabajoVacio());
    replaceDatabase(Rutas.RutaBaseDatos, path("llena.mdb"));
    comparar("idle job with a year of sales", [&] { return trabajoVacio(); });
    comparar("main window with a year of sales", [&] { return hastaLaVentana(); });
}

}  // namespace
