/*
 * Checks the automatic cycle: when a pass of collection runs, how the end of day and the closing
 * wait for other work, and what becomes of orders and hours that fall due while it is stopped. The
 * tests call tic, segundo and vigilarCierre themselves and hand them the time, so pauses and
 * countdowns pass without waiting. Estado, Ventana and Parametros are shared state through which a
 * test steers the cycle and reads its results, along with the log. The last tests cover background
 * steps that take turns with the user's work.
 */
#include "automation/cycle/ciclo.h"

#include <QScopedValueRollback>
#include <QTimer>

#include "automation/cycle/ordenes.h"
#include "automation/jobs/despacho.h"
#include "automation/jobs/puertas.h"
#include "core/shop/pendientes.h"
#include "core/state/ventana.h"
#include "database/archive/porescribir.h"
#include "platform/pump/backgroundtask.h"
#include "platform/pump/pump.h"
#include "platform/text/regional.h"
#include "scale/collect/borrado.h"
#include "scale/files/imagenes.h"
#include "tests/interchange/templates/exportshop.h"

namespace {

QDateTime utc(const char* texto) { return QDateTime::fromString(texto + u":00Z"_qs, Qt::ISODate); }

TEST(HoraDelDia, IsMetOnceWhateverTheClockDoes) {
    // Madrid is one hour ahead of UTC in winter and two in summer, so 02:30 is 01:30 UTC in
    // January. The call to tzset makes the C library read the zone again.
    qputenv("TZ", "Europe/Madrid");
    tzset();
    // In the short night the clock jumps from 02:00 to 03:00 at 01:00 UTC, so 02:30 doesn't exist
    // and the jump itself counts as the moment. In the long night 02:30 comes at 00:30 and again
    // at 01:30 UTC. Only the first counts, so a start at the second finds the hour already past.
    const struct {
        const char* caso;
        std::vector<const char*> miradas;
        const char* vencida;  // for each look: the moment that was met, in UTC
    } casos[] = {
        {"started within the minute",
         {"2027-01-04T01:30", "2027-01-04T01:30", "2027-01-05T01:31"},
         "4T01:30 - 5T01:30"},
        {"started after it", {"2027-01-04T01:31", "2027-01-05T01:29"}, "- -"},
        {"a step until the next day", {"2027-01-04T01:00", "2027-01-05T00:00"}, "- 4T01:30"},
        {"set back",
         {"2027-01-04T01:00", "2027-01-04T02:00", "2027-01-04T01:00", "2027-01-04T02:00"},
         "- 4T01:30 - -"},
        {"short night",
         {"2027-03-28T00:30", "2027-03-28T00:59", "2027-03-28T01:00", "2027-03-28T01:30"},
         "- - 28T01:00 -"},
        {"long night",
         {"2027-10-31T00:29", "2027-10-31T00:30", "2027-10-31T01:29", "2027-10-31T01:30"},
         "- 31T00:30 - -"},
        {"started in its second half", {"2027-10-31T01:30", "2027-10-31T02:00"}, "- -"},
    };
    for (const auto& [caso, miradas, vencida] : casos) {
        // A new object for each case, as it remembers earlier looks: a first look after the minute
        // meets nothing, and a moment once met isn't met again when the clock is set back.
        HoraDelDia hora;
        QStringList vista;
        for (const char* mirada : miradas) {
            const auto momento = hora.mirar({2, 30}, utc(mirada));
            vista << (momento ? momento->toUTC().toString("d'T'HH:mm") : "-");
        }
        EXPECT_EQ(vista.join(u' '), vencida) << caso;
    }
}

// There is no scale: every pass fails at once.
class EnCiclo : public ExportShop {
  protected:
    EnCiclo() {
        Ventana = {};
        Parametros.RecepcionContinua = Estado.SistemaLibre = true;
        Parametros.IntervaloRecepcion = "2    sec";
        Parametros.IpVektaQN = "0.0.0.0";
        Estado.ContadorCiclo = 1;
        doors().log = EscribirLog;
        EscribirLog("");
    }
    // Temporizadores outlives the test, so what this one left there is cleared.
    ~EnCiclo() override { Temporizadores = {}; }

    // "P" for each tick that ran a pass.
    QString tics(int cuantos) {
        QString hechos;
        while (cuantos-- > 0) {
            // Even a failing pass writes this name to the log, so a higher count after the tick
            // tells that one ran.
            const qsizetype antes = log().count("Qb_RecogerTotales");
            ciclo.tic(ahora);
            hechos += log().count("Qb_RecogerTotales") > antes ? u'P' : u'-';
        }
        return hechos;
    }
    void segundos(int cuantos) {
        while (cuantos-- > 0) ciclo.segundo(ahora);
    }
    static void enEvento(const std::function<void()>& hacer) { QTimer::singleShot(0, hacer); }

    Ciclo ciclo;
    const QDateTime ahora = QDateTime::currentDateTime();
};

TEST_F(EnCiclo, KeepsItsCadenceThroughFailures) {
    // With an interval of 2, ticks 2, 5 and 8 run a pass, although each pass fails. A failure must
    // neither stop the count nor bring the next pass forward.
    EXPECT_EQ(tics(8), "-P--P--P");
    EXPECT_TRUE(Ventana.FalloCiclo.startsWith("Recogida de tiquets: "));
    EXPECT_FALSE(Estado.CicloEnCurso || Estado.MonitorOculto || !Estado.SistemaLibre);
    // An open window holds the passes back for as long as this object lives.
    const SistemaOcupado orden(SistemaOcupado::VentanaAbierta);
    EXPECT_EQ(tics(4), "----");
}

TEST_F(EnCiclo, AtTheStartAllThatWaitsIsNew) {
    Parametros.IntervaloRecepcion = "10   min";
    shop.execute("insert into articulo(codigo,tran_plu) values(1,'+')");  // tried in the evening
    tics(1);
    const qsizetype tried = log().count(LeerTextoIdioma(Txt::Conectando));
    EXPECT_GT(tried, 0);
    // The ten minutes are far from over, so the first tick alone has tried what was waiting, and
    // these three must not try again.
    tics(3);
    EXPECT_EQ(log().count(LeerTextoIdioma(Txt::Conectando)), tried);
}

TEST_F(EnCiclo, EndOfDayAndCloseWaitForWorkAndNotForAWindow) {
    // Held to the end of the test. Unlike an ordinary pass, the end of day doesn't wait for an
    // open window, only for the work in the inner block.
    const SistemaOcupado ventana(SistemaOcupado::VentanaAbierta);
    makeFolder(path("exporta"));
    // A day has 86,400 seconds, so one file is younger than a day and the other older. Only the
    // older one is cleared away.
    for (const int segundos : {80'000, 90'000}) {
        QFile tiquet(path(u"exporta/%1"_qs.arg(segundos)));
        ASSERT_TRUE(tiquet.open(QIODevice::WriteOnly));
        tiquet.setFileTime(ahora.addSecs(-segundos), QFileDevice::FileModificationTime);
    }
    Estado.FinDeDiaPendiente = Estado.CierrePendiente = true;
    {
        const SistemaOcupado envio;
        EXPECT_EQ(tics(3), "---");
        EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Esperando);
    }
    ciclo.tic(ahora);
    EXPECT_EQ(Ventana.LblGA, "Fin de día con errores: Recogida de tiquets");
    EXPECT_TRUE(log().contains("Los tiquets quedan en la balanza: no existe borrartotales.txt"));
    EXPECT_EQ(QDir(path("exporta")).entryList(QDir::Files), QStringList("80000"))
        << "it can still be fetched";
    EXPECT_EQ(Ventana.LblKD40, "Reset. Pausa ...58");
    // 58 less 57 leaves one second of pause, during which the end of day still counts as pending
    // and the closing hasn't begun.
    segundos(57);
    EXPECT_TRUE(Estado.FinDeDiaPendiente);
    EXPECT_EQ(Ventana.Cierre, "");
    // The first second ends the pause; the other 47 bring the countdown to its last second.
    segundos(1 + 47);
    EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Cerrando);
    EXPECT_TRUE(Ventana.Cierre.startsWith("El programa se cierra en 1 "));
    EXPECT_EQ(Ventana.LblKD40, "Reset. Pausa ...01");
    // In the tests the end of the program arrives as an exception, here from the last second of
    // the countdown.
    EXPECT_THROW(segundos(1), ProgramEnded);
}

TEST_F(EnCiclo, WhatFallsDueWhileItIsStoppedIsToldAndOnlyTheEndOfDayIsMadeUpFor) {
    Estado.CicloDetenido = true;
    tics(1);
    // Cut to the minute, so that ahora lies within the minute that falls due and the first look
    // already meets it.
    const QTime hora(ahora.time().hour(), ahora.time().minute());
    for (int* una : {&Parametros.HoraRecogida, &Parametros.HoraCierre}) *una = hora.hour();
    for (int* uno : {&Parametros.MinutoRecogida, &Parametros.MinutoCierre}) *uno = hora.minute();
    ciclo.vigilarCierre(ahora);
    for (const char* que : {"fin de día (", "cierre ("}) {
        EXPECT_TRUE(TextoPendientes().contains(que)) << que;
        EXPECT_TRUE(log().contains(QString("la recepción estaba parada: ") + que)) << que;
    }
    Estado.CicloDetenido = false;
    ciclo.tic(ahora);
    // The missed end of day is made as soon as the cycle goes on, whereas the missed closing is
    // only told and then dropped.
    EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Pausa);
    segundos(58);
    ciclo.vigilarCierre(ahora);
    tics(1);
    EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Esperando);
    EXPECT_FALSE(TextoPendientes().contains("cierre ("));

    makeFolder(path("asorden"));
    // A closing ordered by file isn't dropped like one set by the clock: it stays until the cycle
    // runs again.
    placeMarker(path("asorden/off.ord"));
    for (const bool detenido : {true, false}) {
        Estado.CicloDetenido = detenido;
        ciclo.vigilarCierre(ahora);
        EXPECT_EQ(Estado.CierrePendiente, !detenido) << "an order waits";
    }
}

TEST_F(EnCiclo, AComputerThatSleptThroughBothHoursStaysOnAfterItsEndOfDay) {
    const QDateTime tarde(ahora.date(), {21, 0});
    Parametros.HoraRecogida = Parametros.HoraCierre = 22;
    Parametros.MinutoRecogida = Parametros.MinutoCierre = 0;
    ciclo.vigilarCierre(tarde);
    // Eleven hours after 21:00 is 08:00, so 22:00 passed between two looks. The end of day is made
    // up for, the closing is not.
    ciclo.vigilarCierre(tarde.addSecs(11 * 3600));
    EXPECT_TRUE(Estado.FinDeDiaPendiente && !Estado.CierrePendiente);
    ciclo.vigilarCierre(tarde.addDays(1));
    // This look comes at 22:02, and the closing still counts: two minutes late is accepted where a
    // whole night is not.
    ciclo.vigilarCierre(tarde.addDays(1).addSecs(3600 + 120));
    EXPECT_TRUE(Estado.CierrePendiente) << "other work has held it up";
}

TEST_F(EnCiclo, AfterTwoStoppedDaysTheFirstIsTold) {
    replaceTextLines(path("end_day.ini"), {"ventas.txt"});
    SeguirDiasPorEscribir(shop, true);
    Parametros.HoraRecogida = ahora.time().hour();
    Parametros.MinutoRecogida = ahora.time().minute();
    Estado.CicloDetenido = true;
    // Each turn is a day with a sale whose end of day falls due while the cycle is stopped.
    for (const int dias : {0, 1}) {
        const QDate dia = ahora.date().addDays(dias);
        add("cabecera", {{"d_fecha", dia}});
        AnotarDiasVendidos(shop, {{dia, false}});
        ciclo.vigilarCierre(ahora.addDays(dias));
    }
    Estado.CicloDetenido = false;
    // The end of day made now belongs to the second day, so the first stays among the pending
    // things with its date.
    ciclo.tic(ahora.addDays(1));
    EXPECT_TRUE(TextoPendientes().contains(regional().date(ahora.date())));
}

TEST_F(EnCiclo, AnEditorThatARequestOpensHoldsNoEndOfDay) {
    Estado.FinDeDiaPendiente = true;
    // Puts the old doors back at the end, since the one set below captures this test's ciclo and
    // must not outlive it.
    const QScopedValueRollback puertas(PuertasTrabajo);
    PuertasTrabajo.EditarEn = [&](const QString&) {
        ciclo.tic(ahora);
        return true;
    };
    EXPECT_EQ(RealizaAccion("21").texto, "000");
    EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Pausa);
    EXPECT_TRUE(Estado.SistemaLibre && !SistemaOcupado::Trabajando());
}

TEST_F(EnCiclo, TheStopButtonEndsAPassAndAnOrderRunsAfterIt) {
    Parametros.EnvioContinuo = true;
    makeFolder(path("asorden"));
    replaceTextLines(path("asorden/export.ord"), {"nada"});
    tics(1);
    // Queued before the ticks and run when the pass handles events, so the stop comes in the
    // middle of it. The order must still be waiting at that point.
    enEvento([&] {
        Estado.CicloDetenido = true;
        ciclo.vigilarCierre(ahora);
        EXPECT_TRUE(HayOrden("export.ord"));
    });
    EXPECT_EQ(tics(4), "P---");
    EXPECT_EQ(log().count(LeerTextoIdioma(Txt::Conectando)), 1) << "no send after the collection";
    EXPECT_EQ(ciclo.fase(), Ciclo::Fase::Detenido);
    // The order is gone because it was carried out once the pass had ended, although the cycle is
    // stopped.
    EXPECT_FALSE(Ventana.MenuesBloqueados || HayOrden("export.ord"));
    EXPECT_TRUE(log().contains("export.ord: no existe la plantilla nada"));

    QFile sinCerrar(path("asorden/export.ord"));
    // Opened for writing and left empty, like a file that another program hasn't finished. The
    // complaint starts at an age somewhere between 500 and 700 seconds and is made only once.
    ASSERT_TRUE(sinCerrar.open(QIODevice::WriteOnly));
    for (const int segundos : {500, 700}) {  // since it was written
        sinCerrar.setFileTime(ahora.addSecs(-segundos), QFileDevice::FileModificationTime);
        ciclo.vigilarCierre(ahora);
        EXPECT_EQ(log().contains("otro programa lo está escribiendo todavía"), segundos == 700);
    }
    ciclo.vigilarCierre(ahora);
    EXPECT_EQ(log().count("otro programa lo está escribiendo todavía"), 1);
}

TEST_F(EnCiclo, NoStepJoinsTheTransactionOfABox) {
    bool hecho = false;
    // The task gives way at once and may resume only when no transaction is open. If it went on
    // inside the one below, its writes would become part of that transaction.
    startBackgroundTask([&] {
        HacerEventos();
        EXPECT_FALSE(anyTransactionOpen());
        hecho = true;
    });
    {
        const Transaction abierta(Database::open(Rutas.RutaBaseDatos));
        // Gives the task its chance while the transaction is open, and it must not take it.
        QCoreApplication::processEvents();
    }
    while (!hecho) HacerEventos();
}

TEST_F(EnCiclo, TheScalesConnectionIsNotTakenFromAStep) {
    for (const auto orden : {BorrarTeclasBalanza, BorrarArticulosBalanza, EnviarImagenesArticulos}) {
        const qsizetype antes = log().count(LeerTextoIdioma(Txt::Conectando));
        bool hecho = false;
        // The task holds this turn's locals by reference, which is why the turn waits for hecho
        // before it ends.
        startBackgroundTask([&] {
            // Marks a pass as under way, so the order below has to let the step finish before it
            // connects.
            const QScopedValueRollback enCurso(Estado.CicloEnCurso, true);
            for (int i = 0; i < 20; ++i) HacerEventos();
            EXPECT_EQ(log().count(LeerTextoIdioma(Txt::Conectando)), antes);
            hecho = true;
        });
        person.answers = {Answer::Yes};
        orden();
        EXPECT_GT(log().count(LeerTextoIdioma(Txt::Conectando)), antes);
        while (!hecho) HacerEventos();
    }
    person.messages.clear();
}

TEST_F(EnCiclo, AQuestionHoldsNoStepAndACommandWaitsForThePass) {
    QStringList hechos;
    bool preguntando = false;
    // Two handlers are open at once here: the step stays in its own while the user's part throws
    // and catches another exception. Each has to keep its own exception and its own answer to
    // isUnattended().
    startBackgroundTask([&] {
        runUnattended("paso", [&] {
            Estado.CicloEnCurso = true;
            try {
                throw std::runtime_error("del paso");
            } catch (const std::exception&) {
                while (!preguntando) HacerEventos();
                EXPECT_TRUE(isUnattended());
                hechos << "paso";
                for (int i = 0; i < 5; ++i) HacerEventos();
                hechos << "fin";
                Estado.CicloEnCurso = false;
                // Has to pass on the step's own exception, whose text is looked for in the log at
                // the end.
                throw;
            }
        });
    });
    try {
        throw std::runtime_error("del usuario");
    } catch (const std::exception&) {
        preguntando = true;
        while (hechos.isEmpty()) HacerEventos();
        EXPECT_FALSE(isUnattended());
        // Its construction waits until the pass has ended, which is why orden comes after fin.
        const SistemaOcupado orden;
        hechos << "orden";
        // Works only while this handler still has its exception; with none, a bare throw ends the
        // program.
        EXPECT_THROW(throw, std::runtime_error);
    }
    EXPECT_EQ(hechos.join(u' '), "paso fin orden");
    EXPECT_TRUE(log().contains("paso: del paso"));
}

}  // namespace
