/*
 * Runs transfers with a bench scale and checks what the monitor window shows during a run, after a
 * stop by the user and after a failure. A run holds a ComunicacionBalanza for its scope, reports
 * its steps through free functions and calls HacerEventos so that timers and clicks are served.
 * Those functions and the window share the global Monitor, which the fixture resets at the end.
 */
#include "ui/monitor/frmmonitor.h"

#include <QClipboard>

#include "platform/pump/pump.h"
#include "scale/link/comunicacion.h"
#include "scale/link/enlace.h"
#include "scale/link/motivo.h"
#include "tests/support/besidescale.h"
#include "tests/support/languages.h"
#include "tests/support/windows.h"

namespace {

class MonitorWindow : public BesideScale {
  protected:
    MonitorWindow() : window(form<frmMonitor>()) { frmMonitor::install(); }
    ~MonitorWindow() override { Monitor = {}; }
    frmMonitor& window;
};

// Ends by itself when the user stops it.
void runFor(int records) {
    const ComunicacionBalanza run;
    Switch_mode();
    MostrarInfo("Artículos ...");
    IniciarBarraMonitor(records);
    // The stop is looked at between records, so a record already begun is finished first.
    for (int i = 0; i < records && run.sigue(); ++i) {
        ConexionBalanza.query("select * from items where code=?", {i});
        MostrarDato(u"Artículo %1"_qs.arg(i));
        AvanzarBarraMonitor();
        Balanza_ComOK();
        HacerEventos();
    }
}

TEST_F(MonitorWindow, StopsARunAndGivesTheProgramBack) {
    QTimer person;
    person.callOnTimeout([&] {
        if (window.label("Label1").text() != "Artículos ...") return;  // still connecting
        // Stopped before the click, so that a later tick does not press the button again.
        person.stop();
        EXPECT_TRUE(window.isVisible());
        EXPECT_FALSE(window.button("Command1").isEnabled());
        picture(window, "monitor-running");
        click(window.button("cmdmonitorstop"));
    });
    person.start(300);
    runFor(100'000);
    QTest::qWait(80);
    EXPECT_EQ(window.label("Label1").text(), "Comunicación suspendida por Usuario");
    EXPECT_FALSE(window.label("LblError").isVisible());
    EXPECT_FALSE(window.button("cmdmonitorstop").isEnabled());
    EXPECT_LT(Monitor.Lineas.size(), 2000);
    click(window.button("Command1"));
    EXPECT_FALSE(window.isVisible());
    EXPECT_EQ(Estado.ErrorComunicacion, 0);

    // A second run starts afresh: three records leave five lines in the list.
    runFor(3);
    EXPECT_TRUE(window.isVisible());
    QTest::qWait(80);
    EXPECT_EQ(window.get<ListBox>("List1").count(), 5);
    window.close();
    EXPECT_FALSE(window.isVisible());
}

TEST_F(MonitorWindow, SaysWhatFailed) {
    // Takes the database away while the loop below is querying; that loop has no other way out
    // than the ServerError.
    QTimer::singleShot(100, qApp, [&] { atScale({"bench", "kill", "db"}); });
    {
        const ComunicacionBalanza run;
        Switch_mode();
        MostrarInfo("Vendedores ...");
        try {
            while (true) {
                ConexionBalanza.query("select 1");
                HacerEventos();
            }
        } catch (const ServerError&) {
            Balanza_ComError();
        }
    }
    QTest::qWait(80);
    EXPECT_TRUE(window.label("LblError").isVisible());
    EXPECT_EQ(window.label("LblError").text(), "ERROR DE COMUNICACIONES\nLa balanza ha dejado de contestar.");
    EXPECT_EQ(cutOff(window), QStringList());
    picture(window, "monitor-failed");
    press(window, Qt::Key_Escape);
    EXPECT_FALSE(window.isVisible());
    // Brings the database back for the tests that follow.
    atScale({"bench", "start", "db"});
}

TEST_F(MonitorWindow, WordsFitInEveryLanguage) {
    IniciarMonitor();
    Monitor.Error = true;
    for (int language : {0, 1000, 2000, 3000}) {
        speak(language);
        // Built anew after each change of language. The address has 15 characters, the most a
        // dotted IPv4 address can have, so the text is tried at full width.
        Monitor.Motivo = MotivoSinRespuesta("192.168.100.100");
        window.refreshCaptions();
        QTest::qWait(120);
        EXPECT_EQ(cutOff(window), QStringList()) << language;
        picture(window, u"monitor-%1"_qs.arg(language));
    }
}

}  // namespace
