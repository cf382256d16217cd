/*
 * Runs the end of day inside the test process: tickets are collected from the scale, stored in the
 * shop and, if asked, erased from the scale, then exported and kept in a backup copy. The fixture
 * sells tickets 57 and 58 and records graph refreshes. The tests then break single steps, or let
 * tickets arrive late or unfinished, and check what is erased, which failures the result names and
 * what stays noted for the next end of day.
 */
#include "automation/endofday/findedia.h"

#include <QTest>

#include "core/shop/pendientes.h"
#include "interchange/templates/exportar.h"
#include "langqn/txt/endofday.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/scale/collect/tienda.h"

namespace {

class FinDeDia : public ConTienda {
  protected:
    FinDeDia() {
        Parametros.BackupTrasTotales = true;
        Parametros.RutaBackup = path("copias");
        QDir(folder.path()).mkdir("copias");
        vender57();
        vender58();
        Areas.RefrescarGrafico = [this] { pasos += "grafico"; };
        Estado.SistemaLibre = true;
    }
    qsizetype copias() const { return QDir(path("copias")).entryList({"*.mdb"}, QDir::Files).size(); }

    QStringList pasos;
};

TEST_F(FinDeDia, CollectsErasesExportsAndKeepsACopy) {
    replaceText(path("end_day.bat"), "echo hecho > hecho.txt\n");
    QB_FinDeDia(true);
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(content(shop, "select nume from cabecera"), "00057 / 00058");
    EXPECT_EQ(enEscala("select count(*) from htickets"), "0");
    EXPECT_EQ(pasos, QStringList{"grafico"});
    EXPECT_EQ(copias(), 1);
    // end_day.bat may still be running when the end of day has returned, so its file has to be
    // waited for.
    EXPECT_TRUE(QTest::qWaitFor([&] { return isPlainFile(path("hecho.txt")); }));
    EXPECT_TRUE(Estado.SistemaLibre);
    EXPECT_TRUE(Monitor.PuedeSalir && !Monitor.PuedeDetener);
}

TEST_F(FinDeDia, WithoutEraseLeavesTheScaleAsItIs) {
    replaceText(path("end_day.bat"), "echo hecho > hecho.txt\n");
    placeMarker(path("xzlt100.exe"));
    QB_FinDeDia(false);
    // The tickets are marked as captured but stay on the scale, and end_day.bat is not started.
    EXPECT_EQ(enEscala("select count(*) from htickets where captured='*'"), "2");
    EXPECT_EQ(pasos, QStringList{"grafico"});
    EXPECT_EQ(copias(), 1);
    EXPECT_FALSE(isPlainFile(path("hecho.txt")));
}

TEST_F(FinDeDia, LeavesATicketThatIsNotStoredAndErasesTheRest) {
    // The date cannot be read, and the line amounts to 2 of a total of 3. The ticket stays on the
    // scale while 57 and 58 are erased; once both values are put right, the next run takes it.
    vender(59, "xx", 3, {{77, 0.5, 0, 6, 2}});  // told at once, whatever may still come
    QB_RecogerTotales(true);
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_TRUE(Monitor.Error && Monitor.QuedanTiques) << "the user has to see it";
    EXPECT_FALSE(Monitor.Motivo.isEmpty());
    EXPECT_EQ(enEscala("select id from htickets"), "59");
    enEscala("update htickets set dattim='2024-10-15 12:00:00' where id=59; update ltickets set netamount=3");
    QB_RecogerTotales(true);
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_FALSE(Monitor.Error);
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "3");
    EXPECT_EQ(enEscala("select count(*) from htickets"), "0");
}

TEST_F(FinDeDia, WaitsOnceForTicketsThatAreStillBeingWritten) {
    const QString ahora = QDateTime::currentDateTime().toString(u"yyyy-MM-dd HH:mm:ss");
    // Ticket 59 has a line of 6 for a total of 9, and 60 has no line for its 6, so both look as if
    // they were still being written.
    vender(59, ahora, 9, {{77, 1, 0, 6, 6}});
    vender(60, ahora, 6, {});
    vender(61, ahora, 0, {});  // keeps only a number
    const auto esperas = [] { return Monitor.Lineas.count(LeerTextoIdioma(Txt::PorFavorEspere)); };
    QTimer entretanto;
    // Each new wait line in the monitor sets off one step. At the first the work is stopped; at
    // the second more lines come in: 6+3 completes ticket 62, but 6+1 leaves 63 short of its 9.
    entretanto.callOnTimeout([&, vistas = 0]() mutable {
        if (esperas() == vistas) return;
        if (++vistas == 1) return DetenerMonitor();
        enEscala("insert into ltickets(idhticket,linenumber,netamount) values(62,2,3),(63,2,1)");
    });
    entretanto.start(50);
    QB_RecogerTotales(true);
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(enEscala("select count(*) from htickets"), "5") << "stopped before the erase";
    // Tickets 59 and 60 have had their wait, so this run does not wait for them again.
    QB_RecogerTotales(false, false);
    EXPECT_EQ(esperas(), 1);

    for (const int numero : {62, 63}) vender(numero, ahora, 9, {{77, 1, 0, 6, 6}});
    QB_RecogerTotales(true);
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    const char* const guardados = "select val(nume),numlin,importe from cabecera where nume>'00058'";
    // 59 and 60 are stored as they are and 61 is not stored here at all, while 63 stays on the
    // scale until its last 2 arrive.
    EXPECT_EQ(content(shop, guardados), "59|1|9 / 60|0|6 / 62|2|9");
    EXPECT_EQ(enEscala("select id from htickets"), "63");
    enEscala("insert into ltickets(idhticket,linenumber,netamount) values(63,3,2)");
    QB_RecogerTotales(true);
    EXPECT_EQ(content(shop, guardados), "59|1|9 / 60|0|6 / 62|2|9 / 63|3|9");
    EXPECT_EQ(esperas(), 2);
}

TEST_F(FinDeDia, SaysWhatItCouldNotExport) {
    // No template of this name has been made, and the converter is an empty file. Both failures
    // are listed, and the sales are still stored and copied.
    replaceTextLines(path("end_day.ini"), {"ventas"});
    placeMarker(path("xzlt100.exe"));
    EXPECT_EQ(QB_FinDeDia(true).fallidos.join(", "), "ventas, totales.dat (xzlt100.exe)");
    const QString log = readText(path("logtessel.txt"));
    EXPECT_TRUE(log.contains("Error al exportar ventas"));
    EXPECT_TRUE(log.contains("Error en el conversor"));
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "2");
    EXPECT_EQ(copias(), 1);
}

TEST_F(FinDeDia, TheNextOneNamesADayThatSoldOnAfterItsFilesWereWritten) {
    const QDate lunes(2024, 10, 15), martes = lunes.addDays(1), jueves = lunes.addDays(3);
    const QString aviso = LeerTextoIdioma(Txt::FicherosIncompletos) + "15/10/24";
    Parametros.PatronFicheroTiquets = "VVTTTTT";
    makeFolder(path("etc"));
    makeTemplate("tiques", 4, {{1, 5}});
    makeTemplate("totales", 1, {{1, 6}});
    makeTemplate("lin", 5, {{4, 5}});
    joinTemplates("bbtttt.dat", "tiques", "lin");
    const auto finDeDia = [](QDate dia) { return QB_FinDeDia(true, dia).fallidos.join(u'|'); };
    int numero = 10;
    // The numbers run on from 11 and serve as the minute too, so each late ticket is a new one,
    // the first at 22:11 on 15 October.
    const auto venderTarde = [&](const QString& estado = "F") {
        ++numero;
        vender(numero, u"2024-10-15 22:%1:00"_qs.arg(numero), 3, {{77, 0.5, 0, 6, 3}},
               u"status='%1'"_qs.arg(estado));
    };
    replaceTextLines(path("end_day.ini"), {"tiques", "totales"});
    EXPECT_EQ(finDeDia(martes), "") << "what was sold before the first one";

    // Status X matters to the file of tickets but not to that of totals. Writing the day again
    // takes the warning away if both listed files are written and their upload arrives; `totales`
    // alone, or a failed upload, leaves it standing.
    const struct {
        QStringList plantillas;
        const char* estado = "F";
        QStringList despues = {};  // written again
        bool soloDiario = true, avisa = true, llega = true;
    } casos[] = {
        {{"tiques", "totales"}},
        {{"totales"}},
        {{"tiques"}, "X"},
        {.plantillas = {"totales"}, .estado = "X", .avisa = false},
        {{"tiques", "totales"}, "F", {"totales"}},
        {{"tiques", "totales"}, "F", {"totales", "tiques"}, true, false},
        {.plantillas = {"tiques", "totales"}, .despues = {"totales", "tiques"}, .llega = false},
        {.plantillas = {"tiques", "totales"}, .soloDiario = false, .avisa = false},
        {.plantillas = {"bbtttt.dat"}, .avisa = false},
    };
    for (const auto& caso : casos) {
        SCOPED_TRACE(numero);
        replaceTextLines(path("end_day.ini"), caso.plantillas);
        Parametros.ExportSoloDiario = caso.soloDiario;
        venderTarde(caso.estado);
        QB_FinDeDia(false, martes);
        const auto subir = [&](const QString&) { return caso.llega; };
        for (const QString& nombre : caso.despues)
            EXPECT_FALSE(ExportarFichero(nombre, lunes, false, {.entregar = subir}).fallo);
        // Two runs for the same day give the same warning; the run for a later day counts it as
        // told and forgets it.
        for (int vez = 0; vez < 2; ++vez) EXPECT_EQ(finDeDia(martes), caso.avisa ? aviso : QString());
        EXPECT_EQ(TextoPendientes().contains(aviso), caso.avisa);
        EXPECT_EQ(finDeDia(jueves), "") << "told";
        EXPECT_EQ(TextoPendientes(), "");
    }

    // Only a whole end of day makes up for one that was refused, and only writing the day for its files.
    replaceTextLines(path("end_day.ini"), {"tiques", "totales"});
    AnotarPendiente({.que = "/01SZ", .texto = "/01SZ"});
    venderTarde();
    QB_FinDeDia(false, martes);
    // A note that repairs files only clears neither the refused /01SZ nor the warning about the
    // day.
    AnotarFinDeDia({}, martes, Repara::Ficheros);
    EXPECT_TRUE(TextoPendientes().contains(aviso) && TextoPendientes().contains("/01SZ"));
    EXPECT_EQ(finDeDia(martes), aviso);
    EXPECT_FALSE(TextoPendientes().contains("/01SZ"));
    for (const QString nombre : {"tiques", "totales"}) {
        // The warning stands until both files are written: `tiques` alone does not clear it.
        EXPECT_TRUE(TextoPendientes().endsWith(aviso)) << nombre.toStdString();
        EXPECT_FALSE(ExportarFichero(nombre, lunes).fallo);
    }
    EXPECT_EQ(TextoPendientes(), "");

    venderTarde();
    removeFile(path("end_day.ini"));
    EXPECT_EQ(finDeDia(martes), "");
    replaceTextLines(path("end_day.ini"), {"tiques"});
    // A template that was not listed when the late ticket was collected gives no warning about it
    // afterwards.
    EXPECT_EQ(finDeDia(martes), "");
}

TEST_F(FinDeDia, PastMidnightItsFilesKeepTheNamesOfItsDay) {
    makeFolder(path("etc"));
    makeFolder(path("maj"));
    replaceTextLines(path("etc/Tick_art.tmp.fet"), {"1", R"("1","6","7","")"});
    replaceTextLines(path("end_day.ini"), {"Tick_art.tmp"});
    Parametros.ExportSoloDiario = false;
    Parametros.ExportRuta.clear();
    Rutas.EnlaceMaj = true;
    Rutas.RutaMaj = path("maj");
    enEscala("update htickets set netstat=null");  // sales in the network, which the totals file takes
    const QDate ayer = QDate::currentDate().addDays(-1);
    EXPECT_TRUE(QB_FinDeDia(true, ayer));
    // For 5 March 2026 the names would be Tick_art.005, bal_vte.064 (31+28+5) and 260305BK.loc.
    EXPECT_TRUE(hasMarker("Tick_art." + digits(ayer.day(), 3)));
    EXPECT_TRUE(hasMarker("maj/bal_vte." + digits(ayer.dayOfYear(), 3)));
    EXPECT_TRUE(hasMarker(ayer.toString("yyMMdd") + "BK.loc"));
}

TEST_F(FinDeDia, MakesTheCopyWhateverElseFails) {
    // Neither the exception from the refresh nor the unreachable scale may leave the system marked
    // as busy.
    Areas.RefrescarGrafico = [] { throw FileError("etc/x.fet", "no existe"); };
    Parametros.IpVektaQN = "10.0.0.1";  // switched off
    EXPECT_FALSE(QB_FinDeDia(true));
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(copias(), 1);
    EXPECT_TRUE(Estado.SistemaLibre);
}

}  // namespace
