/*
 * Sends numbered requests to RealizaAccion beside a test scale and checks the reply together with
 * the marker files that each one leaves on disk. The fixture resets the global doors of the work
 * code, records which windows they are asked to open, and can install a shell script that plays
 * the plug-in's side of the file exchange. The error flag, settings and doors are globals, so
 * within a test the later requests run under whatever the earlier lines have set.
 */
#include "automation/jobs/despacho.h"

#include "automation/jobs/puertas.h"
#include "automation/plugin/plugin.h"
#include "core/state/fatalerror.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "tests/support/besidescale.h"
#include "tests/support/content.h"
#include "tests/support/script.h"
#include "tests/support/shop.h"

// Requests of a plug-in or a start order.
class Despacho : public BesideScale {
  protected:
    Despacho() {
        PuertasTrabajo = {};
        PuertasTrabajo.EditarEn = [this](const QString& ventana) {
            EXPECT_FALSE(isUnattended());
            abiertas.append(ventana);
            return true;
        };
    }
    // The link is global and works in the test's folder, so it ends here, before the base class
    // takes the folder away.
    ~Despacho() override { EnlacePlugin.reset(); }

    // The reply, and the markers that it has left.
    QString pedir(const QString& valor) {
        // A failure or marker of an earlier request would otherwise show up in this one. The
        // result reads like "000 envok.dat": the reply first, then the marker names in order.
        Estado.ErrorComunicacion = 0;
        BorrarMarcasTrabajo();
        const QString respuesta = RealizaAccion(valor).texto;
        return (QStringList(respuesta) + QDir(folder.path()).entryList({"env*.dat", "rec*.dat"})).join(u' ');
    }

    // A plug-in that introduces itself, and runs this script once it is started. What it is told stands in
    // `oido`.
    void instalarPlugin(const QString& guion) {
        // The script is started twice. The first time mastercall holds TEST, and it answers with
        // its description and exits; the second time it reads two messages and then runs `guion`.
        // What it says is written to p and renamed to plugincall, so the reader cannot meet half a
        // file.
        makeScript(path("tesplugin"),
                   "cd dirtmpvekta\n"
                   "oye() { until [ -f mastercall ]; do sleep 0.01; done; cat mastercall >>../oido; rm "
                   "mastercall; }\n"
                   "di() { echo \"$1\" >p; mv p plugincall; }\n"
                   "if grep -q TEST mastercall; then oye; di 'X#Q#R#Ventas#ORDA#Stock#ORDB'; exit; fi\n"
                   "oye; oye\n" +
                       guion);
        EnlacePlugin.emplace(60'000);
    }

    const Database shop = makeShop();
    QStringList abiertas;
};

TEST_F(Despacho, RepliesAndMarkers) {
    // The first two characters are the code and the rest is its argument. In 5431/12/26 the month
    // would be 31, hence 009, while 5403/04/26 is 4 March 2026.
    const std::pair<const char*, const char*> casos[] = {
        {"", "001"},
        {"x1", "001"},
        {"-1", "000"},
        {"23", "000"},
        {"7", "000 envok.dat"},
        {"01", "000 envok.dat"},
        {"03", "000 envok.dat"},
        {"19", "000 recok.dat"},
        {"68", "000 recok.dat"},
        {"17", "001"},
        {"17Yfalta.dat", "000"},
        {"34", "000"},
        {"80", "002"},
        {"51", "000"},
        {"52", "006"},
        {"54", "000"},
        {"5431/12/26", "009"},
        {"5403/04/26", "000"},
        {"60", "001"},
        {"6007", "001"},
        {"60050123", "001"},
        {"6004", "002"},
    };
    makeFolder(path("etc"));
    placeMarker(path("sal.txt"));  // ends only a command
    placeMarker(path("etc/falta.dat.fia"));
    for (const auto& [valor, esperado] : casos) EXPECT_EQ(pedir(valor), esperado) << valor;

    EXPECT_TRUE(hasMarker("260304BK.dat"));  // the month comes first

    Parametros.RutaBackup = folder.path();
    EXPECT_EQ(pedir("50"), "000" + folder.path());
    EXPECT_EQ(pedir("52"), "000");
    replaceText(path("suelto.dat"), "1");
    replaceText(path("multiimp.ord"), "Ysuelto.dat");
    EXPECT_EQ(pedir("17"), "004");
    EXPECT_FALSE(hasMarker("multiimp.ord"));

    // These calls go round `pedir`, which would clear the flag: 21 and 51 succeed in spite of an
    // old failure, whereas 03, which gave 000 above, now replies 002.
    Estado.ErrorComunicacion = 1;
    for (const char* codigo : {"21", "51"})
        EXPECT_EQ(RealizaAccion(codigo).resultado, ResultadoTrabajo::Hecho) << codigo;
    EXPECT_EQ(RealizaAccion("23").resultado, ResultadoTrabajo::Fallido);  // there is no such action
    EXPECT_EQ(RealizaAccion("03").texto, "002");
    Parametros.PuertoTcpIp = QString::number(Parametros.PuertoVektaQN = 9);
    EXPECT_EQ(pedir("09"), "002 enverr.dat");
    EXPECT_EQ(pedir("59"), "000 enverr.dat");
    EXPECT_EQ(pedir("68"), "000 recerr.dat");
    EXPECT_EQ(pedir("34"), "002");
    replaceText(path("fichas.dat"), "roto");
    EXPECT_EQ(pedir("18"), "002");
    PuertasTrabajo.EditarEn = [](const QString&) -> bool { throw FatalError("base en uso"); };
    EXPECT_EQ(pedir("21"), "002");
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Despacho, AsksForTheRightOfTheMenu) {
    Parametros.UsuariosActivos = true;
    EXPECT_EQ(pedir("02"), "002 enverr.dat");
    for (const int codigo :
         {18, 20, 21, 22, 25, 29, 30, 31, 32, 34, 52, 54, 57, 61, 62, 63, 64, 65, 67, 72, 80})
        EXPECT_EQ(pedir(digits(codigo, 2)), "002") << codigo;
    EXPECT_EQ(abiertas, QStringList());
    std::ranges::fill(UsuarioActual.Derechos, 0xFF);
    person.texts = {"3"};
    EXPECT_EQ(pedir("25"), "000");
    EXPECT_EQ(pedir("61"), "000");
    EXPECT_EQ(pedir("67"), "002");
    EXPECT_EQ(abiertas, (QStringList{"FrmCodBar128", "FrmConfiguracion2"}));
}

TEST_F(Despacho, LeavingTheMonitorHidesNoFailure) {
    Estado.ModoMultitienda = Areas.HayPrincipal = true;
    makeFolder(path("t00"));
    Parametros.PuertoTcpIp = QString::number(Parametros.PuertoVektaQN = 9);
    QTimer usuario;
    QObject::connect(&usuario, &QTimer::timeout, [] {
        // The timer can only fire while RealizaAccion handles events, so the monitor is left in
        // the middle of the work, once the failure marker stands.
        if (hasMarker("t00/enverr.dat")) SalirMonitor();
    });
    usuario.start(5);
    EXPECT_EQ(RealizaAccion("01").texto, "002");
    EXPECT_TRUE(Estado.FinTrabajoMulti);
    EXPECT_FALSE(hasMarker("t00/envok.dat"));
}

TEST_F(Despacho, APluginIsServedUntilItEnds) {
    // The first two requests are carried out: 02 gives 000, and 52 gives 006 because no backup
    // folder is set. The next four have a malformed number or code and get 001. The last is
    // stopped half way and gets 002, after which the script dies without a farewell.
    instalarPlugin(
        "for p in 001#02 002#52 01#02 ab1#02 003# 004#x; do di $p; oye; done\n"
        "di 005#01; until [ -f ../enviando ]; do sleep 0.01; done; touch stopnowcall; oye\n"
        "kill -9 $$\n");
    // The second send goes on when the stop has come.
    int envios = 0;
    Monitor.AlMostrar = [&] {
        if (!Monitor.Visible || ++envios < 2) return;
        placeMarker(path("enviando"));
        while (!Estado.DetenerComunicacion) HacerEventos();
    };
    QStringList principal;
    ApartarPrincipal = [&](bool ocultar) -> std::function<void()> {
        principal.append(ocultar ? "oculta" : "vista");
        return [&] { principal.append("de vuelta"); };
    };
    // Entries count from 0, so 1 is Stock and the plug-in is told ORDB.
    EjecutarEntradaPlugin(1);
    EXPECT_EQ(readTextLines(path("oido")).join(u' '), "TEST START#000 ORDB 000 006 001 001 001 001 002");
    EXPECT_EQ(principal, (QStringList{"oculta", "de vuelta"}));
    EXPECT_TRUE(Estado.SistemaLibre && !Estado.PluginEnCurso);

    EnlacePlugin->WPlugin("uno");
    // No script is running to fetch the first message, so the second may not overwrite it and goes
    // to the log.
    EnlacePlugin->WPlugin("dos");
    EXPECT_EQ(readText(path("dirtmpvekta/mastercall")), "uno\r\n");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("sin entregar: dos"));
    removeFile(path("tesplugin"));
    EjecutarPlugin("ORDA");
    EXPECT_FALSE(Estado.PluginEnCurso);
    Areas.STOPALL();
    EXPECT_TRUE(hasMarker("dirtmpvekta/masterend"));
}

TEST(DescripcionPlugin, HasElevenEntriesAtMost) {
    EXPECT_TRUE(LeerDescripcionPlugin("X").OcultarPrincipal());
    EXPECT_EQ(LeerDescripcionPlugin("P#Q#R#Ventas#ORDA#Stock#").OrdenEntrada, (QStringList{"ORDA", ""}));
    // Forty times a# gives 41 fields; three come before the entries, which leaves 19 pairs, cut to
    // 11.
    EXPECT_EQ(LeerDescripcionPlugin(QString("a#").repeated(40)).TextoEntrada.size(), 11);
}
