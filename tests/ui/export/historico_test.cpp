/*
 * Checks the window that exports a past day again, either from the database or from files kept for
 * that day. repeat() plays one whole visit, from the typed date to the exit button, and returns
 * what was said. The tests then look at the files and records left behind, with shell scripts
 * standing in for the converters.
 */
#include "ui/export/historico.h"

#include "tests/automation/endofday/ventas.h"
#include "tests/ui/export/exportwindow.h"

namespace {

class History : public ExportWindow<frmhistorico> {
  protected:
    // What the user is told for that day.
    QString repeat(frmhistorico::Modo mode, const QString& typed) {
        frmhistorico& window = open();
        window.setMode(mode);
        window.text("TxtFecha").setText(typed);
        click(window.button("cmdgo"));
        const QString words = told();
        // A refused date leaves the button enabled for another try. With another message, even one
        // about a failure, the run counts as finished and the button is disabled.
        const bool ran = words != LeerTextoIdioma(Txt::FechaNoValida);
        EXPECT_EQ(window.label("Label2").text() + window.button("cmdcancel").text() == "Finalizado&Salir",
                  ran);
        EXPECT_EQ(window.button("cmdgo").isEnabled(), !ran);
        click(window.button("cmdcancel"));
        EXPECT_FALSE(isLoaded<frmhistorico>());
        return words;
    }
};

TEST_F(History, APastDayComesBack) {
    add("log", {{"fecha", QDate(2025, 3, 4)}, {"texto", "LOG marzo"}});
    // 31 February, a year of one digit and day 0.
    for (const char* typed : {"31/02/25", "04/03/2", "00/03/25"})
        EXPECT_EQ(repeat(frmhistorico::DesdeBase, typed), LeerTextoIdioma(Txt::FechaNoValida));
    EXPECT_EQ(repeat(frmhistorico::DesdeFichero, "04/03/25"), LeerTextoIdioma(Txt::FaltaFicheroTotales));
    EXPECT_EQ(repeat(frmhistorico::DesdeBase, "04/03/25"), "");
    // The database run must have kept the day elsewhere too, because the file run has to bring
    // totales.dat back.
    removeFile(path("totales.dat"));
    EXPECT_EQ(repeat(frmhistorico::DesdeFichero, "04/03/25"), "");
    EXPECT_EQ(readText(path("totales.dat")), "LOG marzo\r\n");

    // The name is the date as year, month and day: 4 March 2025 gives 250304. Its text must be in
    // totales.dat before the converter copies that.
    replaceText(path("250304"), "this one goes first");
    makeScript(path("dovrak1.exe"), "cp totales.dat seen$1");
    placeMarker(path("zlt100"));
    EXPECT_EQ(repeat(frmhistorico::DesdeFichero, "04/03/25"), LeerTextoIdioma(Txt::ConversionSinFichero));
    EXPECT_EQ(readText(path("seen")), "this one goes first");

    removeFile(path("totales.dat"));
    // A folder can't be overwritten as a file, so the message has to name it.
    makeFolder(path("totales.dat"));
    EXPECT_TRUE(repeat(frmhistorico::DesdeFichero, "04/03/25").contains("totales.dat"));
}

TEST_F(History, StaysWhileAConverterRuns) {
    replaceText(path("250304"), "x");
    // Runs until the file go appears, so the window is still waiting when the timer below tries to
    // close it.
    makeScript(path("xzlt100"), "touch started; while [ ! -e go ]; do sleep 0.01; done; touch zlt100");
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
        // Before the script has started there would be no running converter to test against.
        if (!hasMarker("started")) return;
        EXPECT_FALSE(form<frmhistorico>().close() && !isLoaded<frmhistorico>());
        placeMarker(path("go"));
        user.stop();
    });
    user.start(5);
    EXPECT_EQ(repeat(frmhistorico::DesdeFichero, "04/03/25"), "");
}

TEST_F(History, FollowsTheShopsLink) {
    Marcas.ExportaVuna = true;
    AbrirHistorico(frmhistorico::DesdeFichero, nullptr);
    EXPECT_EQ(told(), "No es posible desde fichero...");
    // Queued beforehand, as AbrirHistorico() returns only after the window is closed.
    soon([&] {
        EXPECT_FALSE(Estado.SistemaLibre);
        EXPECT_EQ(form<frmhistorico>().windowTitle(), "VUNA.txt Histórico");
        expectFitsInAllLanguages(form<frmhistorico>(), "frmhistorico-base");
        click(form<frmhistorico>().button("cmdcancel"));
    });
    AbrirHistorico(frmhistorico::DesdeBase, nullptr);
    EXPECT_TRUE(Estado.SistemaLibre);

    makeTemplate("vuna.txt", 5, {{1, 10}});
    add("tickets", {{"d_fecha", QDate(2025, 3, 4)}, {"date", "04/03/25"}});
    EXPECT_EQ(repeat(frmhistorico::DesdeBase, "04/03/25"), "");
    // Element 1 fills its ten positions with a year of four digits, although the ticket's text
    // field has two.
    EXPECT_EQ(file("vuna.txt"), "04/03/2025");

    // Assigning the whole structure also switches ExportaVuna off again.
    Marcas = {.EnlaceCorvane = true};
    add("cabecera", {{"d_fecha", QDate(2025, 3, 4)}, {"fecha", "04/03/25"}, {"reserv3", "NO"}});
    EXPECT_EQ(repeat(frmhistorico::DesdeBase, "04/03/25"), "");
    // The export marks the ticket it has sent, from NO to SI.
    EXPECT_EQ(shop.value("select reserv3 from cabecera").text(), "SI");

    placeMarker(path("olmera.txt"));
    add("seccion", {{"codi_ident", 7}, {"descripcio", "PAN"}});
    for (const auto mode :
         {frmhistorico::DesdeFichero, frmhistorico::DesdeBase})  // the chain's table is missing
        EXPECT_TRUE(repeat(mode, "04/03/25").contains("fichero.dbf"));
    EXPECT_TRUE(hasMarker("drive_c/2025/03/04/T0/fsec.sec"));

    Marcas.ExportaFinTbal = true;
    // The reverse of ExportaVuna: here the database is refused.
    AbrirHistorico(frmhistorico::DesdeBase, nullptr);
    EXPECT_EQ(told(), "No es posible desde base de datos...");
}

}  // namespace
