/*
 * Drives the ticket window together with a running scale: fetching tickets, filtering, tax
 * summary, checksums and export. Tickets go from the scale's server through QB_RecogerTotales into
 * the shop database, and the tests compare what windows, files and notices show with queries made
 * directly on either side. Dialogs are worked by clicking their buttons, with answers laid out
 * beforehand in person. The tests drop tables and stop services, so each starts from a reloaded
 * scale, and whatever is killed midway must be started before its next use.
 */
#include "automation/endofday/findedia.h"
#include "database/archive/consultada.h"
#include "interchange/templates/plantilla.h"
#include "platform/data/filecare.h"
#include "platform/link/archive.h"
#include "platform/text/numbers.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "tests/reports/mostrador.h"
#include "tests/support/scale.h"
#include "ui/tickets/fiscal.h"
#include "ui/tickets/periodo.h"

namespace {

class ConBalanza : public ConTiquets {
  protected:
    ConBalanza() {
        // The monitor's state is global and would otherwise carry over from the test before.
        Monitor = {};
        Parametros.IpVektaQN = Parametros.IpBalanzaActual = "127.0.0.1";
        // Brings back the server's data; other tests here drop or empty tables this one may need.
        atScale({"bench", "reload"});
    }
    ~ConBalanza() override { CerrarConexionBalanza(); }

    // Presses the button of the scale's summary and works its dialog.
    void resumir(const std::function<void(FrmPeriodo&)>& usar) {
        // The timer lives no longer than this call, so usar can run only while the click on
        // Command3 is still being handled. That is why it is started before the click.
        QTimer reloj;
        reloj.callOnTimeout([&] {
            if (!isLoaded<FrmPeriodo>() || !form<FrmPeriodo>().isVisible()) return;
            // Stopped before usar runs, because usar may handle events itself and would then be
            // entered a second time.
            reloj.stop();
            usar(form<FrmPeriodo>());
        });
        reloj.start(1);
        person.texts = {path("balanza.pdf")};
        click(ventana().button("Command3"));
    }
    static void imprimir(FrmPeriodo& periodo) { click(periodo.button("Command1")); }
};

TEST_F(ConBalanza, EveryFilterListsWhatThePlainToolSelects) {
    QB_RecogerTotales(false);
    // Asks the sqlite3 command for the same tickets, so the expected list owes nothing to the
    // program's own queries. The four columns match columns 1, 2, 3 and 6 of the list, and the
    // order must match too.
    const auto llano = [&](const QString& donde) {
        QProcess sqlite;
        sqlite.start("sqlite3",
                     {Rutas.RutaBaseDatos, "select fecha,hora,nume+0,vended from cabecera where " + donde +
                                               " order by d_fecha,substr(trim(factura),-6),rowid"});
        EXPECT_TRUE(sqlite.waitForFinished() && sqlite.exitCode() == 0);
        return QString::fromUtf8(sqlite.readAllStandardOutput()).trimmed().replace("\n", " / ");
    };
    const auto listados = [] { return celdas({1, 2, 3, 6}); };
    EXPECT_EQ(listados(), llano("fecha='03/03/26' and typtic<>'12'"));
    // Two empty lists would be equal as well; this makes sure there is something to compare.
    EXPECT_GT(lista().count(), 5);

    // The conditions stand in the order of the entries in the type filter. The first one, "1",
    // holds for every ticket and serves for entry 0 of the other filters too.
    const QStringList tipos{
        "1",           "typtic+0 in (1,4)", "typtic+0 in (7,8)", "typtic+0 in (2,5)", "typtic+0 in (3,6)",
        "typtic='12'", "tipoPago=0",        "tipoPago=1",        "tipoPago=2",        "typtic='13'",
        "typtic='14'", "tipoPago=12"};
    // Alone, then together with a day and a counter.
    elegir(Desde, "Todos");
    for (const QString otros : {"1", "fecha='02/03/26' and seccion='1'"}) {
        for (const auto& [filtro, columna] : {std::pair{Balanza, "balanza"},
                                              {Cliente, "codcli"},
                                              {Vendedor, "vended"},
                                              {Tipo, ""},
                                              {Seccion, "seccion"}}) {
            // The second round keeps the counter at 1, so that filter cannot be varied there.
            if (filtro == Seccion && otros != "1") continue;
            ComboBox& caja = ventana().combo("CmbFiltro", filtro);
            // Counting down ends at entry 0, which selects everything, so a filter that is done
            // does not narrow the next one.
            for (int i = caja.count() - 1; i >= 0; --i) {
                caja.setCurrentIndex(i);
                QString donde = filtro == Tipo || i == 0 ? tipos[i] : u"%1='%2'"_qs.arg(columna, caja.text());
                // Tickets of type 12 are left out of each list but the one that asks for them.
                if (donde != "typtic='12'") donde += " and typtic<>'12'";
                EXPECT_EQ(listados(), llano(otros + " and " + donde)) << qPrintable(donde);
            }
        }
        elegir(Hasta, "02/03/26");
        elegir(Seccion, "1");
    }
}

TEST_F(ConBalanza, TheReportsPaymentsAreTheCollectedOnesAlsoAfterARecapture) {
    QB_RecogerTotales(false);
    // Both counts and the whole of gtsecs in one text, to show that a second capture adds and
    // changes nothing.
    const QString totales =
        "select (select count(*) from cabecera),(select count(*) from tickets),* from gtsecs";
    const QString antes = content(shop, totales);

    fechaHistorico& historico = form<fechaHistorico>();
    historico.show();
    // Fills in both dates, lays out the answers to the questions and returns the last notice.
    const auto marcar = [&](const char* primero, const char* ultimo, const QList<Answer>& respuestas) {
        historico.text("MFI").setText(primero);
        historico.text("MFF").setText(ultimo);
        person.answers = respuestas;
        click(historico.button("CmdMarcar"));
        return avisos().section(" / ", -1);
    };
    // Counts the days that still have tickets the scale would hand over at the next fetch.
    const QString ofrecidos =
        "select count(distinct left(dattim,10)) from htickets where captured='' and status<>'S'";
    EXPECT_EQ(marcar("02/03/2026", "03/03/20", {}), "Fechas erroneas...");
    marcar("02/03/2026", "03/03/2026", {Answer::Yes});
    EXPECT_EQ(enBalanza(ofrecidos), "0");
    // Expected by the number of days offered afterwards: 2 and 3 March in this order free none, 2
    // and 1 March free one, and 3 and 2 March free both.
    marcar("02/03/2026", "01/03/2026", {Answer::Yes, Answer::Ok});
    EXPECT_EQ(enBalanza(ofrecidos), "1");
    EXPECT_EQ(marcar("03/03/2026", "02/03/2026", {Answer::Yes, Answer::Ok}),
              "Tiques marcados en balanza. Reciba tiques...");
    EXPECT_EQ(enBalanza(ofrecidos), "2");
    // The freed tickets arrive a second time and must replace, not double, what the shop has.
    QB_RecogerTotales(false);
    EXPECT_EQ(enBalanza(ofrecidos), "0");
    EXPECT_EQ(content(shop, totales), antes);
    Parametros.UsuariosActivos = true;
    EXPECT_EQ(marcar("", "", {}), "No tiene permiso para realizar esta operación...");

    elegir(Desde, "Todos");
    const QStringList pagos = informe().filter(" Pago total ");
    // The payment lines stand in the order of tipoPago 0, 1 and 2. Their sums take in just the
    // tickets with stpetic 16 and leave out type 12.
    for (int pago = 0; pago < 3; ++pago) {
        const Value suma = shop.value(
            "select round(total(importe),2) from cabecera where tipoPago=? and stpetic='16' and typtic<>'12'",
            {pago});
        EXPECT_EQ(pagos.value(pago).section(u':', 1).trimmed(), regionalText(suma.number()));
    }
}

TEST_F(ConBalanza, TheScalesSummaryIsTheSumOfItsTaxesByRate) {
    // Gives one tax code two rates within the period, so lines grouped by the code alone would be
    // wrong.
    enBalanza("update taxeshtickets set percentage=percentage+1 where vatcode=2 and date='2026-03-03'");
    resumir([&](FrmPeriodo& periodo) {
        // The dialog stays open after a refused period, so the bad dates and the good one can be
        // tried in one visit.
        for (const char* malo : {"01/03/26", "04/03/26", "02/03/2"}) {
            periodo.text("TxtFecha", 0).setText(malo);
            imprimir(periodo);
            EXPECT_EQ(avisos(), "Periodo no válido...");
        }
        periodo.text("TxtFecha", 0).setText("02/03/26");
        imprimir(periodo);
    });
    const QStringList copia = readTextLines(path("bal.iva"));
    // Shapes the server's sums like the printed lines: a rate of 4 becomes 4.00, then 04.00 and
    // finally 04,00.
    const QStringList sumas =
        enBalanza(
            "select lpad(format(percentage,2),5,'0'),round(sum(base),2),round(sum(tax),2) "
            "from taxeshtickets group by vatcode,percentage order by vatcode,percentage")
            .replace(u'.', u',')
            .split(u'\n');
    // Besides the rates the file has two lines before them, the first with the period, and three
    // after, the last with the total.
    ASSERT_EQ(copia.size(), sumas.size() + 5);
    EXPECT_EQ(copia[0], " Desde:02/03/2026 Hasta:03/03/2026");
    const QStringList pagina = pdfPages(path("balanza.pdf")).value(0);
    for (int i = 0; i < sumas.size(); ++i) {
        EXPECT_EQ(copia[i + 2].simplified(), sumas[i].simplified());
        EXPECT_TRUE(pagina.contains(sumas[i].simplified()));
    }
    EXPECT_EQ(copia.last().section(u':', 1).trimmed().replace(u',', u'.'),
              enBalanza("select round(sum(base+tax),2) from taxeshtickets"));

    // Leaving the dialog without printing must not keep the sums of the earlier run.
    resumir([](FrmPeriodo& periodo) { click(periodo.button("Command2")); });
    EXPECT_EQ(readText(path("bal.iva")), "");
}

TEST_F(ConBalanza, AScaleThatFailsPrintsNothingAndTheWindowWorksOn) {
    // The server dies while the dialog is already open, so the failure shows at printing and not
    // at opening.
    resumir([](FrmPeriodo& periodo) {
        atScale({"bench", "kill", "db"});
        imprimir(periodo);
    });
    EXPECT_EQ(avisos(), "No existe conexión con Balaza...");
    atScale({"bench", "start", "db"});

    // In the middle of the statement.
    enBalanza(
        "drop table taxeshtickets;"
        "create view taxeshtickets as select sleep(50) base,1 tax,1 percentage,1 vatcode,date from "
        "totalvats");
    QProcess corte;
    // Runs as a separate process because resumir does not return until the click is done. It waits
    // until the server shows the sleeping statement and then kills it.
    corte.start(
        "sh",
        {"-c",
         "until bench sql 'show processlist' | grep -q 'User sleep'; do sleep 0.05; done; bench kill db"});
    resumir(imprimir);
    // waitForFinished gives false for a process that has already ended, so the state is asked
    // first.
    EXPECT_TRUE(corte.state() == QProcess::NotRunning || corte.waitForFinished());
    EXPECT_TRUE(avisos().contains("Lost connection"));
    atScale({"bench", "start", "db"});

    enBalanza("drop view taxeshtickets");
    resumir(imprimir);
    EXPECT_TRUE(avisos().contains("taxeshtickets"));
    // The tax table is still missing, yet the notice is now about the totals: they are looked at
    // before the taxes.
    enBalanza("delete from totalvats");
    resumir(imprimir);
    EXPECT_EQ(avisos(), "No existen totales consolidados por fechas en la Balanza...");
    Parametros.IpBalanzaActual = "0.0.0.0";
    resumir(imprimir);
    EXPECT_EQ(avisos(), "");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("Resumen Impuestos Balanza: "));
    // After all these failures there is no page, no sums are left in the file, and the window
    // takes input again.
    EXPECT_FALSE(hasMarker("balanza.pdf"));
    EXPECT_EQ(readText(path("bal.iva")), "");
    EXPECT_TRUE(ventana().isEnabled());
}

TEST_F(ConBalanza, ChecksumsTurnTheirTablesGreenOrRed) {
    // The checksum covers the listed columns as text, one after the other, with six zeros at the
    // end; the amount 12.5 counts as "12.500", with three decimals.
    enBalanza(
        "update htickets set netamount=12.5,checksu=sha2(concat(number,'12.500','000000'),256) where id<9;"
        "update taxeshtickets set checksu=sha2(concat(date,'000000'),256)");
    // Mixes good lines with an empty one, a column that does not exist, a name that would break
    // out of its quotes, repeated tables and a table that does not exist.
    replaceTextLines(path("fiscal.cfg"),
                     {"htickets,number, netamount", " ", "mbd.taxeshtickets,Date", "paytickets,nada",
                      "vats`;drop table vats", "ltickets", "ltickets", "paytickets", "octava"});
    FrmFiscal& fiscal = form<FrmFiscal>();
    fiscal.show();
    const auto luces = [&] {
        QStringList colores;
        for (const auto [i, piloto] : fiscal.array<Piloto>("Shape1", 0, 4))
            colores += piloto.accessibleDescription();
        return colores.join(u' ');
    };
    EXPECT_EQ(luces(), "yellow yellow yellow yellow yellow");
    click(fiscal.button("CmdVeriTablas"));
    // The empty line takes no lamp, so the third lamp belongs to paytickets with its unknown
    // column and the fourth to the broken name. There are five lamps, but "octava" further down
    // must still be named in the notice.
    EXPECT_EQ(luces(), "lime lime red red lime");
    picture(fiscal, "fiscal");
    const QString aviso = avisos();
    for (const char* nombre : {"nada", "vats`", "octava"})
        EXPECT_TRUE(aviso.contains(nombre)) << qPrintable(aviso);
    // The amount changes and the stored checksum does not, so just the first lamp turns red.
    enBalanza("update htickets set netamount=12.51 where id=3");
    click(fiscal.button("CmdVeriTablas"));
    EXPECT_EQ(luces(), "red lime red red lime");
    fiscal.unload();
}

TEST_F(ConBalanza, ARangeIsUploadedAndWhatFailsIsNamed) {
    // One ticket on each of the first four days of March; a start on the 2nd then has to leave
    // three of them.
    for (int dia = 1; dia <= 4; ++dia)
        vender({{"d_fecha", QDate(2026, 3, dia)}, {"fecha", u"0%1/03/26"_qs.arg(dia)}});
    makeFolder(path("etc"));
    GuardarPlantilla({.nombre = "cab.txt",
                      .tipo = TipoPlantilla::Cabeceras,
                      .conTienda = true,
                      .sistemas = {1},
                      .elementos = {{1, 8, "11  x"}}});
    replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", "vorpid"});
    // While this marker exists the files are sent as they are; once it is removed they go packed.
    placeMarker(path("nozip.txt"));
    const auto exportar = [&] {
        click(ventana().button("CmdExport"));
        return avisos();
    };
    EXPECT_TRUE(exportar().startsWith("No existe definición"));
    // Blanks around a name and empty lines in the list do no harm.
    replaceTextLines(path("exp_hist.ini"), {" cab.txt ", ""});
    elegir(Desde, "02/03/26");
    EXPECT_EQ(exportar(), "Ficheros exportados");
    const QString subido = scaleFile("srv/ftp/cab.txt");
    EXPECT_EQ(readTextLines(subido).join(u' '), "02/03/26 03/03/26 04/03/26");
    EXPECT_FALSE(hasMarker("ht.txt"));
    // Removed so that the next check tells whether the refused export has sent a file after all.
    removeFile(subido);
    // The files cannot follow a filter by seller, so the export stops with a notice instead of
    // sending more than the list shows.
    elegir(Vendedor, "7");
    EXPECT_TRUE(exportar().startsWith("Vendedor : 7\nLos ficheros no siguen estos filtros"));
    EXPECT_FALSE(isPlainFile(subido));
    elegir(Vendedor, "Todos");

    // From a month, and packed.
    ventana().unload();
    copyDatabase(Rutas.RutaBaseDatos, path("mes.mdb"));
    // The shop's own tickets move to 2025 after the copy was made. A date of 2026 in the exported
    // file therefore proves that it was read from the month's copy.
    shop.execute("update cabecera set d_fecha='2025-01-01',fecha='01/01/25'");
    DesviarConsulta(path("mes.mdb"));
    removeFile(path("nozip.txt"));
    EXPECT_EQ(exportar(), "Ficheros exportados");
    EXPECT_EQ(readText(path("out/cab.txt")).trimmed(), "04/03/26");
    // The packed file's name has something in front of cab.zip, so it is looked up by its ending.
    const QDir servidor(scaleFile("srv/ftp"));
    EXPECT_TRUE(zipHolds(servidor.filePath(servidor.entryList({"*cab.zip"}).value(0)), "cab.txt",
                         path("out/cab.txt")));
    EXPECT_TRUE(hasMarker("ht.txt"));

    // The packed export left its cab.txt in the out folder, and this run must not send that one.
    placeMarker(path("nozip.txt"));
    removeFile(subido);
    ConsultarTienda();
    exportar();
    EXPECT_FALSE(isPlainFile(subido)) << "the file of the earlier run";

    ventana().unload();
    atScale({"bench", "kill", "ftp"});
    // A name that leads out of the folder, one without a template and a good one. The notice has a
    // heading and one line for each; the last was written, but could not be sent as the FTP server
    // is down.
    replaceTextLines(path("exp_hist.ini"), {"../cab.txt", "falta", "cab.txt"});
    const QStringList aviso = exportar().split(u'\n');
    ASSERT_EQ(aviso.size(), 4) << qPrintable(aviso.join(u'\n'));
    EXPECT_TRUE(aviso[3].startsWith("cab.txt: se ha escrito"));
}

}  // namespace
