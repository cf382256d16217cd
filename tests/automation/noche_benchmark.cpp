#include "core/settings/ficheroparametros.h"
#include "platform/data/filecare.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"

namespace {

class Arranque : public WithPrograms {
  protected:
    Arranque() { GuardarParametros(); }

    // The first start of a shop sets it up.
    Cost trabajoVacio() {
        return fastestOf(7, [&] { return measureProgram(path("TesselQN"), {"/01KILLSRV"}); });
    }

    Cost hastaLaVentana() {
        QProcess pantalla;
        pantalla.start("Xvfb",
                       {"-displayfd", "1", "-noreset", "-nolisten", "tcp", "-screen", "0", "1280x1024x24"});
        EXPECT_TRUE(pantalla.waitForReadyRead());
        const QString display = "DISPLAY=:" + QString::fromLatin1(pantalla.readLine().trimmed());
        const auto seVe = [&] {
            return QProcess::execute("env", {display, "xdotool", "search", "--onlyvisible", "--name",
                                             "Release", "windowraise"}) == 0;
        };
        const Cost mejor = fastestOf(7, [&] {
            QProcess programa;
            const Cost coste = measure([&] {
                programa.start("env", {display, "QT_QPA_PLATFORM=xcb", path("TesselQN")});
                EXPECT_TRUE(eventually(seVe));
            });
            programa.terminate();
            programa.waitForFinished();
            return coste;
        });
        pantalla.terminate();
        pantalla.waitForFinished();
        return mejor;
    }
};

TEST_F(Arranque, AYearOfSalesIsNotFelt) {
    const Cost trabajo = trabajoVacio(), ventana = hastaLaVentana();
    deleteDatabase(Rutas.RutaBaseDatos);
    makeBigShop();
    report("first job after a year's upgrade", measureProgram(path("TesselQN"), {"/01KILLSRV"}));
    report("idle job with a year of sales", trabajoVacio(), "empty shop", trabajo, {.times = 1.3});
    report("main window with a year of sales", hastaLaVentana(), "empty shop", ventana, {.times = 1.3});
}

}  // namespace
