#include <QLibrary>
#include <QTimer>

#include "core/shop/basedatos.h"
#include "core/state/ventana.h"
#include "platform/pump/pump.h"
#include "tests/support/programfolder.h"

namespace {

class Desatendido : public InProgramFolder {
  protected:
    static void inAnEvent(const std::function<void()>& handler) {
        bool done = false;
        QTimer::singleShot(0, [&] {
            handler();
            done = true;
        });
        while (!done) HacerEventos();
    }
    QStringList asked() const {
        QStringList texts;
        for (const Message& message : person.messages) texts += message.text;
        return texts;
    }
};

TEST_F(Desatendido, AUserIsAskedInsideAStepThatAsksNobody) {
    const auto failure = runUnattended("pass", [] {
        const WaitNotice notice("step");
        showMessage("step");
        inAnEvent([] {
            const WaitNotice own("user");
            showMessage("user");
        });
        showMessage("step again");
    });
    showMessage("afterwards");
    EXPECT_FALSE(failure);
    EXPECT_EQ(asked(), (QStringList{"user", "afterwards"}));
    EXPECT_EQ(person.logged, (QStringList{"step", "step again"}));
    EXPECT_EQ(person.waits, (QStringList{"user", ""}));
}

TEST_F(Desatendido, AJobAsksOnlyInTheWindowThatItOpens) {
    const AttendanceScope job(Attendance::Nobody);
    inAnEvent([] { showMessage("event of the job"); });
    {
        const AttendanceScope window(Attendance::Person);
        showMessage("loading");
        inAnEvent([] { showMessage("handler"); });
    }
    runUnattended("step", [] { inAnEvent([] { showMessage("event of its step"); }); });
    showMessage("job");
    EXPECT_EQ(asked(), (QStringList{"loading", "handler"}));
}

TEST_F(Desatendido, ATimerOutlivesAShopFileThatCannotBeHad) {
    const int usual = std::exchange(EsperaBaseDatos, 0);
    int ticks = 0;
    Temporizadores.timetqt.AlVencer = [&] {
        ++ticks;
        AbrirBaseDatos();
    };
    Temporizadores.timetqt.Ajustar(true, 1);
    while (ticks < 2) HacerEventos();
    Temporizadores = {};
    EsperaBaseDatos = usual;
    EXPECT_TRUE(person.messages.isEmpty());
    EXPECT_TRUE(person.logged.value(0).contains("3024"));
    EXPECT_FALSE(person.logged.value(0).contains(u'\n'));  // no word that the program will close
}

TEST_F(Desatendido, ALoadedLibrarySharesTheState) {
    QLibrary library(QFileInfo("/proc/self/exe").canonicalPath() + "/libloaded.so");
    const auto tellTheShop = reinterpret_cast<int (*)()>(library.resolve("tellTheShop"));
    ASSERT_TRUE(tellTheShop) << library.errorString().toStdString();
    Parametros.DiasTotales = 41;
    EXPECT_EQ(tellTheShop(), 41);
    EXPECT_EQ(std::exchange(Ventana, {}).LblGA, Rutas.RutaBaseDatos);
}

}  // namespace
