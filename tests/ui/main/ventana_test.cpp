/*
 * Drives the main window through clicks, menu triggers, dropped files and named orders, then
 * compares captions, dialogs, database rows and files with what should come of them. The fixture
 * directs the user settings into the test's own folder and resets some global state; a test then
 * sets Parametros, Estado or rows in the shop before it provokes the behaviour. Dialogs take their
 * replies from person.answers and leave their texts in person.messages, so replies must be queued
 * before the command that asks. Several effects arrive through the event loop, and those checks
 * poll or wait instead of looking at once.
 */
#include "core/state/ventana.h"

#include <QDropEvent>
#include <QMimeData>
#include <QProcess>
#include <QSettings>

#include "automation/cycle/ciclo.h"
#include "automation/endofday/findedia.h"
#include "core/settings/preferencias.h"
#include "core/state/temporizadores.h"
#include "importcontrol/windows/connect.h"
#include "importcontrol/windows/importar.h"
#include "interchange/systems/zerbal.h"
#include "langqn/txt/cycle.h"
#include "langqn/txt/export.h"
#include "langqn/txt/shopfiles.h"
#include "platform/files/textfile.h"
#include "platform/pump/backgroundtask.h"
#include "scale/link/monitor.h"
#include "tests/importcontrol/importshop.h"
#include "tests/support/languages.h"
#include "tests/support/script.h"
#include "tests/support/shop.h"
#include "ui/main/bandeja.h"
#include "ui/main/comandos.h"
#include "ui/main/corvane.h"
#include "ui/main/grafico.h"
#include "ui/main/orden.h"
#include "ui/masterdata/iva/iva.h"

class Corvane : public InShop {
  protected:
    Corvane() {
        // QSettings objects read this path when they are constructed, so it must be set before the
        // window loads or stores its size; otherwise the test would touch the real user's
        // settings.
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
        // Ventana and Monitor are globals, so whatever one test leaves in them would reach the
        // next test in the same process.
        Ventana = {};
        Monitor = {};
        speak(0);
    }
    ~Corvane() override {
        // form<>() makes a window on demand, so without the isLoaded check the clean-up would
        // create one just to unload it. The tax window goes first because it is opened from the
        // main window.
        if (isLoaded<FrmIVA>()) form<FrmIVA>().unload();
        if (isLoaded<frmCorvane>()) form<frmCorvane>().unload();
        // A turn of the event loop lets deferred deletions run while the base class still holds
        // the shop and its folder.
        QTest::qWait(1);
        // One test makes the shop folder the current directory; this steps out of it before the
        // base class is destroyed.
        QDir::setCurrent(QDir::rootPath());
    }

    // Calling this again reuses the loaded window and merely resizes it, which lets loops go
    // through several sizes. The minimum size is lifted first, since it would otherwise hold back
    // the smaller ones, and the short wait lets the resize events take effect before geometry is
    // read.
    frmCorvane& open(int width = 1024, int height = 768) {
        frmCorvane& window = form<frmCorvane>();
        window.setMinimumSize(0, 0);
        window.show();
        window.resize(width, height);
        QTest::qWait(10);
        return window;
    }

    // Amounts add up per counter, so several calls for the same counter and day make one total in
    // the chart.
    void sold(int counter, int part, QDate day, double amount) {
        shop.execute("insert into gtsecs(codi_ident,codi_sub,fecha,pesetas) values(?,?,?,?)",
                     {counter, part, day, amount});
    }
};

TEST_F(Corvane, GrowsInProportionAndKeepsItsSize) {
    frmCorvane& window = open();
    EXPECT_EQ(window.button("CmdComunicaciones", 0).geometry(), QRect(379, 263, 272, 41));
    EXPECT_EQ(window.button("CmdTienda", 1).geometry(), QRect(23, 209, 274, 25));
    EXPECT_EQ(window.button("CmdTotales", 0).geometry(), QRect(717, 263, 274, 41));
    const QSettings store("tessel", "tessel");
    // The size is stored at 15 units per pixel: 1024 * 15 = 15360 and 768 * 15 = 11520.
    EXPECT_EQ(store.value("interface/principal_width").toInt(), 15360);
    EXPECT_EQ(store.value("interface/principal_height").toInt(), 11520);
    EXPECT_EQ(store.value("interface/principal_max").toInt(), 0);
    window.unload();
    // Unloading discards the first window, so this is a new one that nobody has resized; its width
    // has to come from the kept size.
    EXPECT_EQ(form<frmCorvane>().width(), 1024);
}

TEST_F(Corvane, ShowsTheShopsLogoInItsColours) {
    QImage logo(2, 2, QImage::Format_RGB32);
    logo.fill(Qt::red);
    // The picture must be on disk before the window is first made. A single pixel inside the logo
    // area is enough, because the image is one flat colour and any tint would change it.
    ASSERT_TRUE(logo.save(path("logo.bmp")));
    EXPECT_EQ(open().grab(QRect(300, 40, 1, 1)).toImage().pixelColor(0, 0), QColor(Qt::red));
}

// Goes through 3 sizes, 4 languages and 2 cycle states, 24 combinations on one window. The
// settings are chosen so that the optional texts are on show too: an interval in seconds brings
// out the cycle button, and the monitor error carries a long address.
TEST_F(Corvane, NoWordIsCutOff) {
    Parametros.RecepcionContinua = true;
    Parametros.IntervaloRecepcion = "30  sec";
    Estado.ModoMultitienda = true;
    for (const QSize size : {QSize(757, 537), QSize(870, 614), QSize(1920, 1080)}) {
        for (int language : {0, 1000, 2000, 3000}) {
            speak(language);
            for (bool stopped : {false, true}) {
                Estado.CicloDetenido = stopped;
                Monitor.Error = stopped;
                Monitor.Motivo = LeerTextoIdioma(Txt::BalanzaNoContesta).arg("192.168.100.200");
                frmCorvane& window = open(size.width(), size.height());
                // The window stays loaded while language and state change under it, so captions
                // and menus have to be renewed by hand before they are measured.
                window.refreshCaptions();
                window.Activar_Menues();
                QTest::qWait(1);
                EXPECT_EQ(cutOff(window), QStringList()) << size.width() << ' ' << language;
                picture(window, u"frmCorvane-%1-%2-%3"_qs.arg(size.width()).arg(language).arg(stopped));
            }
        }
    }
}

TEST_F(Corvane, LocksWhatTheCycleForbids) {
    frmCorvane& window = open();
    const auto communications = [&] { return window.item("mnuComunicaciones").isEnabled(); };
    Button& cycle = window.button("CmdComunicaciones", 3);
    EXPECT_TRUE(communications());
    EXPECT_FALSE(cycle.isVisible());

    Parametros.RecepcionContinua = true;
    // An interval in minutes leaves the communications menu open between receptions; it is closed
    // just while BloquearMenues is in force. The change is not immediate, hence the polling
    // checks.
    Parametros.IntervaloRecepcion = "5    min";
    window.Activar_Menues();
    EXPECT_TRUE(communications());
    EXPECT_FALSE(cycle.isVisible());
    BloquearMenues();
    QTRY_VERIFY(!communications());
    HabilitarMenues();
    QTRY_VERIFY(communications());

    // With an interval in seconds there is no useful gap between receptions, so the menu stays
    // locked and the button that stops the cycle appears.
    Parametros.IntervaloRecepcion = "30  sec";
    window.Activar_Menues();
    EXPECT_FALSE(communications());
    ASSERT_TRUE(cycle.isVisible());
    EXPECT_EQ(cycle.text(), LeerTextoIdioma(Txt::PararRecepcionAutomatica));
    click(cycle);
    // The file is checked without waiting, so the click itself must write it; the caption follows
    // later and is polled.
    EXPECT_TRUE(isPlainFile(path("cancel.tqt")));
    QTRY_COMPARE(cycle.text(), LeerTextoIdioma(Txt::ReanudarRecepcionAutomatica));
    EXPECT_TRUE(communications());
    click(cycle);
    QTRY_COMPARE(cycle.text(), LeerTextoIdioma(Txt::PararRecepcionAutomatica));
    EXPECT_FALSE(communications());
}

TEST_F(Corvane, TellsWhatNobodyHasDone) {
    makeFolder(path("etc"));
    // Hiding and showing the window makes it work out its notice again, and the wait gives the
    // label time to change. Each call therefore reflects the state set just before it.
    const auto told = [&] {
        frmCorvane& window = open();
        window.hide();
        window.show();
        QTest::qWait(300);
        return window.label("LblKD40").text();
    };
    EXPECT_EQ(told(), "");
    shop.execute("insert into articulo(codigo,tran_plu) values(1,'-')");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CambiosSinEnviar));

    // The cycle sends it by itself, unless the settings leave that to the user or the scale refuses it.
    Parametros.RecepcionContinua = true;
    // The setting and a timer that is switched on together count as a running cycle.
    // Temporizadores is global, so the test puts it back at its end.
    Temporizadores.timetqt.Ajustar(true, 1'000'000);
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::RecepcionEnMarcha));
    // EnlaceZerbal is the case where sending is left to the user; further down, the mark ')'
    // instead of '-' is the case where the scale refused the item.
    Parametros.EnlaceZerbal = true;
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CambiosSinEnviar));
    Parametros.EnlaceZerbal = false;
    shop.execute("update articulo set tran_plu=')'");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CambiosSinEnviar));

    // The field que is the key by which QuitarPendiente later removes the entry, while motivo and
    // texto are joined into the notice. Parts of the notice are separated by ". ", and a stopped
    // cycle is named before the unsent changes.
    AnotarPendiente({.que = "/01SZ", .motivo = "No se ha hecho: ", .texto = "/01SZ"});
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CambiosSinEnviar) + ". No se ha hecho: /01SZ");
    Estado.CicloDetenido = true;
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::RecepcionParada) + ". " + LeerTextoIdioma(Txt::CambiosSinEnviar) +
                          ". No se ha hecho: /01SZ");
    Estado.CicloDetenido = false;
    QuitarPendiente("/01SZ");
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::CambiosSinEnviar));
    Temporizadores = {};
}

TEST_F(Corvane, NothingInSightIsGrey) {
    frmCorvane& window = open();
    // For menu items the two states must agree exactly: a visible one is enabled and a hidden one
    // is disabled.
    for (const QAction* item : window.findChildren<QAction*>())
        EXPECT_EQ(item->isEnabled(), item->isVisible()) << qPrintable(item->text());
    // Buttons are held to less: a hidden one may be enabled or not. isHidden tells of an explicit
    // hide, so a button inside a container that is not on show is still checked.
    for (const Button* button : window.findChildren<Button*>())
        EXPECT_TRUE(button->isEnabled() || button->isHidden()) << qPrintable(button->text());
}

TEST_F(Corvane, CommandsAskForTheirRight) {
    frmCorvane& window = open();
    Parametros.UsuariosActivos = true;
    for (const char* command : {"mnu_iva", "mnuAbsorver"}) window.item(command).trigger();
    click(window.button("CmdTienda", 5));
    // This has to be an ASSERT, because the next lines index the list and would run past its end
    // if a message were lacking.
    ASSERT_EQ(person.messages.size(), 3);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::SinPermiso));
    EXPECT_EQ(person.messages[1].text, LeerTextoIdioma(Txt::SoloAdministrador));
    EXPECT_EQ(person.messages[2].text, LeerTextoIdioma(Txt::SinPermiso));
    EXPECT_FALSE(isLoaded<FrmIVA>());

    // Rights are a bit field of eight per byte. A right numbered 10, for example, would be byte 10
    // / 8 = 1 and bit 10 % 8 = 2, so the value 4 is set there. The % binds tighter than the shift.
    UsuarioActual.Derechos[DerechoIva / 8] |= 1 << DerechoIva % 8;
    click(window.button("CmdTienda", 5));
    // The click returns while the modal window is still open, which is why the fixture's
    // destructor has to unload it.
    EXPECT_EQ(QApplication::activeModalWidget(), &form<FrmIVA>());
}

TEST_F(Corvane, ATakeOverTellsThatItReplacesChanges) {
    frmCorvane& window = open();
    // Replies are queued afresh on each call, and the last recorded message is the question under
    // examination.
    const auto asks = [&] {
        person.answers = {Answer::Yes, Answer::Cancel};
        window.item("mnuAbsorver").trigger();
        return person.messages.last().text;
    };
    EXPECT_EQ(asks(), LeerTextoIdioma(Txt::ConfirmarModificarTienda));
    shop.execute("insert into articulo(codigo,tran_plu) values(1,'-')");
    // Unsent changes add a warning in front of the same question, set apart by a blank line.
    EXPECT_EQ(asks(), LeerTextoIdioma(Txt::CambiosSinEnviar) + ".\n\n" +
                          LeerTextoIdioma(Txt::ConfirmarModificarTienda));
}

TEST_F(Corvane, ANewEmptyShop) {
    frmCorvane& window = open();
    shop.execute("insert into articulo(codigo) values(1)");
    // Messages pile up from call to call, so an empty result proves silence just for the first
    // call; later calls read the newest message.
    const auto make = [&](QList<Answer> answers) {
        person.answers = std::move(answers);
        window.item("mnugenerabasevacia").trigger();
        return person.messages.isEmpty() ? QString() : person.messages.last().text;
    };
    EXPECT_EQ(make({}), "");  // without the factory's password nothing is asked
    // Stands in for the password box and accepts the factory account alone, so asking for any
    // other account would still be refused.
    Areas.PedirClaveEspecial = [](const QString& account) { return account == "FABRICA"; };
    EXPECT_EQ(make({Answer::Ok, Answer::Cancel}), LeerTextoIdioma(Txt::ConfirmarPerderDatos));
    EXPECT_EQ(make({Answer::Ok, Answer::Ok}), LeerTextoIdioma(Txt::BaseNoBorrable));  // it is open here
    // The refused replacement must leave the old data whole; the one article is still there.
    EXPECT_EQ(shop.value("select count(*) from articulo"), Value(1));
    // The command can replace the database once this connection is closed. The result is then read
    // through a new connection, since shop no longer has one.
    shop.close();
    EXPECT_EQ(make({Answer::Ok, Answer::Ok}), LeerTextoIdioma(Txt::OperacionRealizada));
    EXPECT_EQ(Database::open(Rutas.RutaBaseDatos).value("select count(*) from articulo"), Value(0));
}

TEST_F(Corvane, TheMonitorCanBeLeftAfterAGeneralMarking) {
    Parametros.UsarWeylo = true;
    person.answers = {Answer::No, Answer::Ok};
    open().item("BorradoGeneral", 2).trigger();
    // The fixture reset Monitor, so both flags begin at their defaults. Being visible without
    // leave to exit would keep the user shut in, hence the joint check.
    EXPECT_TRUE(Monitor.Visible && Monitor.PuedeSalir);
}

TEST_F(Corvane, FreeCommands) {
    Parametros.ComandoLibreNombre[2] = "Pesar";
    // The outer double quotes keep the shell command together as one argument, and the inner
    // single quotes protect a folder name with blanks in it.
    Parametros.ComandoLibreLinea[2] = "/bin/sh -c \"echo > '" + path("hecho") + "'\"";
    frmCorvane& window = open();
    EXPECT_TRUE(window.item("mnucdmlibres").isVisible());
    EXPECT_FALSE(window.item("cmdlibre", 0).isVisible());
    EXPECT_EQ(window.item("cmdlibre", 2).text(), "Pesar");
    window.item("cmdlibre", 2).trigger();
    // No wait precedes this check, so the trigger must return after the program has done its work.
    EXPECT_TRUE(isPlainFile(path("hecho")));
    EXPECT_TRUE(person.messages.isEmpty());
    Parametros.ComandoLibreLinea[2] = "no-such-program";
    window.item("cmdlibre", 2).trigger();
    EXPECT_EQ(person.messages.last().text, LeerTextoIdioma(Txt::ComandoNoEjecutable));
    // The flag must be down after a failed start as well, or the window would go on as if a plugin
    // were running.
    EXPECT_FALSE(Estado.PluginEnCurso);
}

TEST_F(Corvane, ListingsAreOrderedFromTheAuxiliaryProgram) {
    frmCorvane& window = open();
    click(window.button("CmdTotales", 0));
    EXPECT_EQ(person.messages.value(0).text, "ortalin.exe not found. Can't execute order");
    makeScript(path("ortalin"), "cp ortalin.tmp orden\n");
    QDir::setCurrent(folder.path());
    // Skips the first two lines of the order and joins the third and fourth: the listing's name
    // and the shop number. The number is 0 for a single shop and 12 once multi-shop mode is on;
    // the listing of refusals leaves that line empty, which gives the trailing blank.
    const auto ordered = [&] { return readTextLines(path("orden")).mid(2, 2).join(u' '); };
    click(window.button("CmdTotales", 0));
    EXPECT_EQ(ordered(), "gtsecs 0");
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 12;
    window.item("mnutotalvendedores").trigger();
    EXPECT_EQ(ordered(), "gtvend 12");
    window.item("rechazos").trigger();
    EXPECT_EQ(ordered(), "rrechazos ");
}

TEST_F(Corvane, ACommandsBoxHoldsNoPass) {
    open();
    Estado.SistemaLibre = true;
    placeMarker(path("solofabrica"));
    int boxes = 0;
    // Looks at the state at the very moment a box is shown: SistemaLibre must still be true, so a
    // command waiting for its user does not hold up the cycle. Answering No stops each command
    // there.
    doors().message = [&](const Message& message) {
        EXPECT_TRUE(Estado.SistemaLibre) << qPrintable(message.text);
        ++boxes;
        return Answer::No;
    };
    for (const char* command : {"KILLART", "Init_Sequence", "mnuGlobalDat", "mnuExportaGlobal"})
        EjecutarOrden(command);
    // Without this count the check inside the handler could pass by never being run.
    EXPECT_EQ(boxes, 4);
}

TEST_F(Corvane, ItsIconBringsItBackAfterALogin) {
    frmCorvane& window = open();
    // With no tray to go to, hiding must be refused; otherwise the window would be gone with no
    // icon to fetch it back.
    EXPECT_FALSE(EsconderEnBandeja()) << "this screen has no tray";
    EXPECT_TRUE(window.isVisible());
    PulsarBandeja();
    EXPECT_FALSE(window.isVisible());
    Parametros.UsuariosActivos = true;
    // The first click above hid the window. With users active, a failed login has to leave it
    // hidden, and a successful one brings it back.
    for (const bool known : {false, true}) {
        Areas.PedirLogin = [known] { return known; };
        PulsarBandeja();
        EXPECT_EQ(window.isVisible(), known);
    }
    // The call hides the window and hands back a function; the window stays away until that
    // function is called.
    const auto bringBack = ApartarDuranteElPlugin(true);
    EXPECT_FALSE(window.isVisible());
    bringBack();
    EXPECT_TRUE(window.isVisible());
}

TEST_F(Corvane, MinimizedItHidesInTheTray) {
    // The filter picks just this test for the child process. TRAY has to provide the xcb platform,
    // or the child would take this branch again and start another.
    if (QGuiApplication::platformName() != u"xcb") {  // this screen has none: once more, on one that has
        const QStringList command{QCoreApplication::applicationFilePath(), "--gtest_filter=*HidesInTheTray"};
        EXPECT_EQ(QProcess::execute(TRAY, command), 0);
        return;
    }
    frmCorvane& window = open();
    Parametros.IconificarBarra = true;
    window.showMinimized();
    // Hiding follows from the minimise event and not from the call itself, so it is awaited.
    EXPECT_TRUE(QTest::qWaitFor([&] { return !window.isVisible(); }));
    PulsarBandeja();
    EXPECT_TRUE(window.isVisible() && !window.isMinimized());
}

TEST_F(Corvane, TheCloseBoxEndsTheProgramAtOnce) {
    frmCorvane& window = open();
    Estado.CicloEnCurso = true;
    bool ended = false;
    // Replaces the real end of the process. It throws so that control does not return into code
    // that counts on the program being over; the catch below lets the test go on.
    AlTerminarProceso = [&](int) {
        ended = true;
        throw ProgramEnded{0};
    };
    try {
        window.close();
    } catch (const ProgramEnded&) {
    }
    EXPECT_TRUE(ended);
    const QStringList log = readTextLines(path("logtessel.txt"));
    // Compares line ends, so whatever the log writes ahead of the text does not matter.
    const auto holds = [&](const char* line) {
        return std::any_of(log.begin(), log.end(), [&](const QString& one) { return one.endsWith(line); });
    };
    EXPECT_TRUE(holds("-->Salida: Detectado Kill por ejecución KILL( ó administrador Tareas)..."));
    EXPECT_TRUE(holds("-->Solicitada Salida:0000000000     0000000000"));
}

TEST_F(Corvane, TodaysSales) {
    const QDate today = QDate::currentDate();
    // Counter 1 sells twice, 10.25 + 10.25 = 20.5; counter 2 makes 20.5 and counter 5 makes 51.25.
    // The 1000 sold yesterday must not count. Counters are inserted out of order to show that the
    // result is sorted.
    for (int counter : {5, 1, 2, 1}) sold(counter, counter, today, counter * 10.25);
    sold(1, 1, today.addDays(-1), 1000);
    shop.execute("insert into seccion(codi_ident,nombre,borrado) values(2,'Carne',0)");
    frmCorvane& window = open();
    window.RefrescarGrafico();
    const auto* chart = window.findChild<GraficoVentas*>();
    EXPECT_TRUE(chart->isVisible());
    picture(window, "ventas");

    const auto rows = [] {
        QStringList text;
        for (const VentaDeHoy& sale : VentasDeHoy())
            text.append(u"%1 %2 %3"_qs.arg(sale.codigo).arg(sale.nombre).arg(sale.importe));
        return text;
    };
    // Two blanks after 1 and 5 mean an empty name: a counter without a row in seccion is still
    // listed.
    EXPECT_EQ(rows(), QStringList({"1  20.5", "2 Carne 20.5", "5  51.25"}));
    Parametros.UsuariosActivos = true;
    UsuarioActual.SeccionUsuario = 5;
    EXPECT_EQ(rows(), QStringList({"5  51.25"}));

    // While this marker exists a refresh leaves the chart as it was, though the sales are gone.
    // Once it is removed, the next refresh finds nothing sold and hides the chart.
    placeMarker(path("nover1.txt"));
    shop.execute("delete from gtsecs");
    window.RefrescarGrafico();
    EXPECT_TRUE(chart->isVisible());
    removeFile(path("nover1.txt"));
    window.RefrescarGrafico();
    EXPECT_FALSE(chart->isVisible());
}

TEST_F(Corvane, ADroppedFileIsImportedByItsLayout) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    frmCorvane& window = open();
    Estado.SistemaLibre = true;
    makeFolder(path("fuera"));
    // What the user is told.
    const auto drop = [&](const QString& name, const QString& text) {
        replaceText(path("fuera/" + name), text);
        QMimeData data;
        data.setUrls({QUrl::fromLocalFile(path("fuera/" + name))});
        QDragEnterEvent enter({9, 9}, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDropEvent let({9, 9}, Qt::CopyAction, &data, Qt::LeftButton, {});
        person.messages.clear();
        QApplication::sendEvent(&window, &enter);
        QApplication::sendEvent(&window, &let);
        // The drop is worked off through the event loop, so the outcome is known after the pending
        // events have run.
        QApplication::processEvents();
        EXPECT_TRUE(Estado.SistemaLibre && window.isEnabled());
        EXPECT_LE(person.messages.size(), 1);  // the import itself holds the cycle, and so asks nobody
        return person.messages.isEmpty() ? QString() : person.messages.last().text;
    };
    // The layout gives field widths, so "11275PAN" splits into code 1, counter 1, price 275 and
    // text PAN. In the next line an x stands where the counter belongs, and just that line is
    // refused; a null character fails the file as a whole.
    writeImportFile("art.dat", "COD:1 MOS:1 PRC:3 TXT0:3", {});
    EXPECT_EQ(drop("art.dat", "11275PAN"), "");
    EXPECT_EQ(drop("art.dat", "2x275PAN"), LeerTextoIdioma(Txt::LineasSinImportar) + "logtessel.txt");
    EXPECT_EQ(drop("art.dat", u"2"_qs + QChar(0) + u"275PAN"_qs), "Error en Fichero de Importación");
    for (const char* name : {"otro.dat", "otra.mdb"})
        EXPECT_EQ(drop(name, "x"), LeerTextoIdioma(Txt::FicheroSinConfiguracion));
    EXPECT_TRUE(hasMarker("otro.dat") && !hasMarker("otra.mdb"));
    // Names the program uses for its own files are turned away, in whatever mix of capitals. The
    // database is exempt from the second check because it exists already; that it was not
    // overwritten shows in its header below.
    for (const char* name : {"dbasevekta.mdb", "TESSELQN.INI", "pass.sec", "end_day.bat", "MultiStart.ord"}) {
        EXPECT_TRUE(drop(name, "x").contains(LeerTextoIdioma(Txt::FicheroDelPrograma))) << name;
        EXPECT_TRUE(name == QString("dbasevekta.mdb") || !hasMarker(name)) << name;
    }
    EXPECT_TRUE(readFile(Rutas.RutaBaseDatos).startsWith("SQLite"));

    BloquearMenues();
    // With the menus locked the drop is ignored without a word, and without the right it is
    // refused. Neither article 3 nor 4 may arrive, so code 1 is still alone.
    EXPECT_EQ(drop("art.dat", "31275PAN"), "");
    HabilitarMenues();
    Parametros.UsuariosActivos = true;
    EXPECT_EQ(drop("art.dat", "41275PAN"), LeerTextoIdioma(Txt::SinPermiso));
    EXPECT_EQ(content(shop, "select codigo from articulo"), "1");

    Parametros.RecepcionContinua = true;
    Parametros.IntervaloRecepcion = "2    sec";
    Parametros.IpVektaQN = "0.0.0.0";
    Ciclo cycle;
    // Shows that the drops left the cycle able to work: its tics must still reach the step named
    // in the log. The timers are global and are reset afterwards.
    for (int tick = 0; tick < 3; ++tick) cycle.tic(QDateTime::currentDateTime());
    Temporizadores = {};
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("Qb_RecogerTotales")) << "the cycle goes on";
}

TEST_F(Corvane, TheImportCommandTellsWhereItLooked) {
    Marcas.EnlaceCorvane = true;
    open();
    EjecutarOrden("Importfichero");
    EXPECT_EQ(person.messages.value(0).text, "No existe fichero: " + path("Bal_Corvane.txt"));
    // The folder is written down with a closing backslash and line end even though there was no
    // file to import.
    EXPECT_EQ(readText(path("pluasc.dir")), folder.path() + "\\\r\n");
}

TEST_F(Corvane, GlobalDatTellsWhatIsLeftOut) {
    shop.execute("insert into articulo(codigo,euros) values(1,1250),(2,2)");
    open();
    person.answers = {Answer::Yes};
    for (const char* command : {"mnuExportaGlobal", "Exportartglobal", "exportarttodos"}) {
        // The messages are cleared after each command, so last() cannot pick up the text of the
        // one before.
        EjecutarOrden(command);
        EXPECT_EQ(person.messages.last().text, "GLOBAL.DAT: " + LeerTextoIdioma(Txt::VerRegistro)) << command;
        person.messages.clear();
    }
    replaceTextLines(path("global.dat"), {"50wrong"});
    // No reply is left for this question, so the preset one applies; the question being the last
    // message shows that nothing was imported.
    EjecutarOrden("mnuGlobalDat");
    EXPECT_EQ(person.messages.last().text, LeerTextoIdioma(Txt::ConfirmarImportarGlobalDat))
        << "no is preset";
    person.answers = {Answer::Yes};
    EjecutarOrden("mnuGlobalDat");
    EXPECT_EQ(person.messages.last().text, LeerTextoIdioma(Txt::LineasSinImportar) + "logtessel.txt");
}

TEST_F(Corvane, TheImportDialogTellsOfRefusedLines) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    ConectarVentanasImport();
    open();
    for (const auto& [price, icon] : {std::pair{"2,75", Icon::Warning}, {"275", Icon::None}}) {
        writeImportFile("art.dat", basicFields, {u"7|7|1|%1|PAN"_qs.arg(price)});
        // The order opens a dialog and does not return until that is dealt with, so the click has
        // to be scheduled beforehand.
        soon([] { click(form<frmimportar>().button("Command1", 0)); });
        EjecutarOrden("Importfichero");
        EXPECT_EQ(person.messages.last().icon, icon);
    }
    EXPECT_TRUE(person.messages.first().text.endsWith("logtessel.txt"));
}

TEST_F(Corvane, TheHiddenButtonsConvertTheItemList) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    // These buttons are out of a user's reach, so they are enabled and pressed by call instead of
    // by mouse.
    const auto press = [&window = open()](int index) {
        window.button("CmdTienda", index).setEnabled(true);
        window.button("CmdTienda", index).click();
    };
    makeFolder(path("imports"));
    // The empty first line takes the place of the heading. The 27 semicolons fill up the row to 36
    // columns, and the price 2,75 comes out as 00275 in the converted line.
    replaceTextLines(path("imports/items_to_import.csv"), {"", "7;7;1;0;1;0;2,75;;PAN" + QString(27, u';')});
    press(10);
    EXPECT_TRUE(readText(path("global.dat")).contains("00275U"));
    press(11);
    EXPECT_EQ(person.messages.last().text, "No existe fichero: " + path("qvx-sample.csv"));
    // The file merely has to be there; article 7 comes from what button 10 wrote before.
    placeMarker(path("qvx-sample.csv"));
    press(11);
    EXPECT_EQ(content(shop, "select codigo,euros from articulo"), "7|2.75");
}

TEST_F(Corvane, ItsButtonCancelsAnUnattendedImport) {
    Button& cancel = open().button("CmdComunicaciones", 4);
    // The list is long enough for the timer to catch the button while the import is still running.
    // This works because the import lets events through.
    writeImportFile("artcon.dat", basicFields, manyArticles(50000));
    QTimer watch;
    QObject::connect(&watch, &QTimer::timeout, [&] {
        if (cancel.isVisible()) click(cancel);
    });
    watch.start(1);
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Fallido);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("importación interrumpida"));
    // An interrupted import must leave its file in place, so that it can be run again.
    EXPECT_TRUE(isPlainFile(path("artcon.dat")));
}
