/*
 * Drives the automatic cycle as a set of phases moved on by timers. Requests for closing or for an
 * end of day are kept as flags, and tic() acts on them when the cycle is waiting or stopped: the
 * end of day first, then closing, then a pass or the sending of changes. Work holds its phase
 * while it runs, so a timer that fires meanwhile finds the cycle busy. After an end of day, and
 * before closing, segundo() counts down a pause; seguir() then takes up the cycle again.
 */
#include "automation/cycle/ciclo.h"

#include <QScopedValueRollback>

#include "automation/cycle/ordenes.h"
#include "automation/cycle/pasos.h"
#include "automation/cycle/plugindiario.h"
#include "automation/endofday/findedia.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/shop/pendientes.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "langqn/txt/cycle.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/link/giveup.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"

namespace {

// demoraCierre is how late the closing hour may be noticed: for 22:00 a look at 22:09 still closes
// the program, one at 22:10 doesn't.
constexpr int pausaFinDeDia = 58, pausaCierre = 48, demoraCierre = 600;  // seconds

void ocuparVentana(const QString& rotulo) {
    Ventana.LblComunicaciones = rotulo;
    Ventana.Bloqueada = rotulo.isEmpty() ? EstadoVentana::Libre : EstadoVentana::Todo;
}

// What falls due while the user has stopped the cycle.
constexpr const char *finDeDiaParado = "fin de día", *cierreParado = "cierre";

void anotarParado(const QString& que, const QDateTime& ahora) {
    const QString motivo = LeerTextoIdioma(Txt::SinHacerPorParada),
                  texto = que + ahora.toString(u" (dd/MM HH:mm)");
    EscribirLog(motivo + texto);
    AnotarPendiente({.que = que, .motivo = motivo, .texto = texto, .dia = ahora.date()});
}

}  // namespace

void Ciclo::tic(const QDateTime& ahora) {
    // Keeps the cycle from starting again inside its own work or during a pause.
    if (actual != Fase::Esperando && actual != Fase::Detenido) return;
    Ventana.LblGA = "Vekta. Con.:-> " + ahora.toString(u"HH:mm:ss");
    seguir(ahora);
}

void Ciclo::seguir(const QDateTime& ahora) {
    // A stopped cycle is tried as a waiting one first, so requests are served even then; it goes
    // back to Detenido below if it is still stopped.
    actual = Fase::Esperando;
    if (atenderPeticiones(ahora)) return;
    if (!Estado.CicloDetenido && Estado.SistemaLibre && Parametros.RecepcionContinua) contar();
    if (Estado.CicloDetenido || Parametros.IntervaloRecepcion.endsWith(u"min")) HabilitarMenues();
    if (hasMarker("nover1.txt") && Monitor.Visible && Estado.SistemaLibre) MostrarMonitor(false);
    if (!Estado.CicloDetenido) return;
    actual = Fase::Detenido;
    Ventana.LblGA.clear();
    Temporizadores.timetqt.Apagar();
}

// True when one has begun.
bool Ciclo::atenderPeticiones(const QDateTime& ahora) {
    // Its own timer may not have looked yet.
    if (Estado.CierrePendiente || hasMarker("killtessel")) vigilarFinDeDia(ahora);
    // Read again, because the look above may have set the flag or, with the cycle stopped, cleared
    // it.
    const bool cierre = Estado.CierrePendiente || hasMarker("killtessel");
    // While other work runs the flags stay set, and the next tic asks again.
    if (!(cierre || Estado.FinDeDiaPendiente) || SistemaOcupado::Trabajando()) return false;
    if (Estado.FinDeDiaPendiente) {
        // The flag can be set without a date, and then today is meant.
        if (!diaPedido.isValid()) diaPedido = ahora.date();
        finDeDia();
        return true;
    }
    ocuparVentana("Cierre Automático , espere...");
    pausar(Fase::Cerrando, pausaCierre);
    // The marker cuts the pause short. If other work runs, cerrar() returns and the countdown goes
    // on.
    if (hasMarker("killtessel")) cerrar(ahora);
    return true;
}

void Ciclo::contar() {
    // The counter goes up by one each tic. With an interval of 5, five tics only look for changes
    // to send and the sixth makes the pass, which sets the counter back to 0.
    if (leadingNumber(Parametros.IntervaloRecepcion.left(3)) <= Estado.ContadorCiclo) return pasada();
    ++Estado.ContadorCiclo;
    if (HayCambios(recienIniciado ? Cambios::Todos : Cambios::Nuevos)) trabajar(Fase::Pasada, EnviarCambios);
}

void Ciclo::pasada() {
    trabajar(Fase::Pasada, [] {
        BloquearMenues();
        const QStringList fallos = HacerPasada();
        // Not reached when the pass throws; the counter then keeps its value and the next tic
        // finds the pass due again.
        Estado.ContadorCiclo = 0;
        // A pass that was stopped without failures proves nothing, so the failure shown before
        // stays. A full one without failures clears it.
        if (!fallos.isEmpty() || !Estado.CicloDetenido) Ventana.FalloCiclo = fallos.value(0);
    });
}

void Ciclo::finDeDia() {
    ocuparVentana("Realizando Cierre , espere...");
    trabajar(Fase::FinDeDia, [this] {
        QStringList fallidos = HacerFinDeDia(diaPedido);
        fallidos << AnotarFinDeDia(fallidos, diaPedido);
        Ventana.LblGA = fallidos.isEmpty() ? QString("Proceso de Fin de día realizado")
                                           : QString("Fin de día con errores: " + fallidos.join(", "));
        EscribirLog(Ventana.LblGA);
    });
    // The request stays set until this pause ends, so another one made meanwhile doesn't start a
    // second end of day.
    pausar(Fase::Pausa, pausaFinDeDia);
}

void Ciclo::trabajar(Fase fase, const std::function<void()>& trabajo) {
    recienIniciado = false;
    {
        // The rollbacks restore phase and flags even when the work throws. They end with this
        // block, so that the orders that waited run with the cycle free again.
        const QScopedValueRollback enFase(actual, fase);
        const QScopedValueRollback enCurso(Estado.CicloEnCurso, true);
        // Only a pass is marked as one here; an end of day isn't.
        const QScopedValueRollback detenible(Estado.PasadaEnCurso, fase == Fase::Pasada);
        const QScopedValueRollback oculto(Estado.MonitorOculto, true);
        runUnattended("Ciclo", trabajo);
        giveUpWaits(false);  // the user's stop button may have set it
    }
    atenderEsperas();
}

// A short cycle would hardly ever leave their own timers a free moment.
void Ciclo::atenderEsperas() {
    if (std::exchange(exportacionEspera, false)) runUnattended("export.ord", AtenderExportOrd);
    // One millisecond makes the timer look at once; vigilarPlugin() then sets it back to a minute.
    if (std::exchange(pluginEspera, false)) Temporizadores.TmrPlugin.Ajustar(true, 1);
}

void Ciclo::mostrarPausa(int segundos) {
    segundosQuedan = segundos;
    Ventana.LblKD40 = segundos > 0 ? QString("Reset. Pausa ..." + digits(segundos, 2)) : QString();
    Ventana.Cierre =
        actual == Fase::Cerrando ? LeerTextoIdioma(Txt::ProgramaSeCierra).arg(qMax(0, segundos)) : QString();
}

void Ciclo::pausar(Fase fase, int segundos) {
    actual = fase;
    mostrarPausa(segundos);
    Temporizadores.TmrPausa.Ajustar(true, 1000);
}

void Ciclo::segundo(const QDateTime& ahora) {
    if (actual != Fase::Pausa && actual != Fase::Cerrando) return;
    mostrarPausa(segundosQuedan - 1);
    if (actual == Fase::Cerrando) {
        // If cerrar() finds other work it returns, and this tries again each second; the count
        // goes below 0, but 0 is shown.
        if (segundosQuedan <= 0 || hasMarker("killtessel")) cerrar(ahora);
    } else if (segundosQuedan <= 0) {
        Temporizadores.TmrPausa.Apagar();
        // Must be cleared before seguir(), which would otherwise begin the same end of day again.
        Estado.FinDeDiaPendiente = false;
        diaPedido = {};
        Ventana.LblGA.clear();
        ocuparVentana({});
        seguir(ahora);
    }
}

// What has begun or fallen due during the pause goes first.
void Ciclo::cerrar(const QDateTime& ahora) {
    if (SistemaOcupado::Trabajando()) return;
    // A last look for a collection hour or an order. If an end of day is due, it runs first, and a
    // closing flag that is still set brings the closing back after its pause.
    vigilarFinDeDia(ahora);
    if (!Estado.FinDeDiaPendiente) FinalizarPrograma(false);
    // Set before mostrarPausa(), which clears the closing text only outside Cerrando.
    actual = Fase::Esperando;
    mostrarPausa(0);
    finDeDia();
}

void Ciclo::pedirFinDeDia(QDate dia) {
    // The first request fixes the day; later ones change nothing until it is done.
    if (!std::exchange(Estado.FinDeDiaPendiente, true)) diaPedido = dia;
}

void Ciclo::mirarHoras(const QDateTime& ahora) {
    if (Estado.ModoServidor) return;
    if (const auto cuando = horaRecogida.mirar({Parametros.HoraRecogida, Parametros.MinutoRecogida}, ahora)) {
        pedirFinDeDia(cuando->date());
        if (Estado.CicloDetenido) {
            // After several days the last one is done, which tells what the others lack.
            diaPedido = cuando->date();
            anotarParado(finDeDiaParado, ahora);
        }
    }
    // Other work may hold up this look, but whoever wakes the computer in the morning wants to work with it.
    if (const auto cuando = horaCierre.mirar({Parametros.HoraCierre, Parametros.MinutoCierre}, ahora))
        if (cuando->secsTo(ahora) < demoraCierre) Estado.CierrePendiente = true;
    // Whoever goes on is at work then, and the program must not close.
    if (!Estado.CicloDetenido) {
        // Starts as true, so the first look with the cycle running also removes a note from an
        // earlier run.
        if (std::exchange(cierreAnotado, false)) QuitarPendiente(cierreParado);
    } else if (std::exchange(Estado.CierrePendiente, false)) {
        anotarParado(cierreParado, ahora);
        cierreAnotado = true;
    }
}

void Ciclo::vigilarCierre(const QDateTime& ahora) {
    if (Estado.ModoServidor) return Temporizadores.TmrCierre.Apagar();
    mirarHoras(ahora);
    if (Estado.CicloEnCurso)
        exportacionEspera = HayOrden("export.ord");
    else if (!SistemaOcupado::Trabajando())
        runUnattended("export.ord", AtenderExportOrd);
    if (TomarOrden("off.ord")) {
        if (Parametros.LogSistema) EscribirLog("ord.off encontrado --> Salir Programa");
        // Kept apart from CierrePendiente, which mirarHoras() clears while the cycle is stopped.
        cierreOrdenado = true;
    }
    // Unlike the closing hour, an order doesn't pass: whoever gave it waits for the end of the program.
    if (cierreOrdenado && !Estado.CicloDetenido) Estado.CierrePendiente = true;
}

void Ciclo::vigilarFinDeDia(const QDateTime& ahora) {
    if (Estado.ModoServidor) return Temporizadores.TmrGranTotal.Apagar();
    mirarHoras(ahora);
    // The cycle also calls this directly, so the order is taken only while its own timer is on.
    if (Temporizadores.TmrGranTotal.Activo() && TomarOrden("gtotal.ord")) pedirFinDeDia(ahora.date());
}

void Ciclo::vigilarPlugin() {
    Temporizadores.TmrPlugin.Ajustar(Parametros.RecepcionContinua, 60'000);
    pluginEspera = Estado.CicloEnCurso;
    const bool libre = Estado.SistemaLibre && (actual == Fase::Esperando || actual == Fase::Detenido);
    if (libre && Parametros.RecepcionContinua) EjecutarPluginDiario();
}

void IniciarCiclo(const QDateTime& desde) {
    // One object for the whole run: a call after a change of settings keeps the phase, the
    // requests and the hours already met.
    static Ciclo ciclo;
    const auto conHora = [](void (Ciclo::*llamada)(const QDateTime&)) {
        return [llamada] { (ciclo.*llamada)(QDateTime::currentDateTime()); };
    };
    Temporizadores.timetqt.AlVencer = conHora(&Ciclo::tic);
    Temporizadores.TmrPausa.AlVencer = conHora(&Ciclo::segundo);
    Temporizadores.TmrCierre.AlVencer = conHora(&Ciclo::vigilarCierre);
    Temporizadores.TmrGranTotal.AlVencer = conHora(&Ciclo::vigilarFinDeDia);
    Temporizadores.TmrPlugin.AlVencer = [] { ciclo.vigilarPlugin(); };
    // This first look sets the minute from which both hours are watched.
    ciclo.mirarHoras(desde);

    Temporizadores.TmrPlugin.Ajustar(Parametros.RecepcionContinua, 60'000);
    if (!Parametros.RecepcionContinua) {
        HabilitarMenues();
        Ventana.LblGA.clear();
        Ventana.FalloCiclo.clear();
    } else if (!Estado.CicloDetenido && !Temporizadores.timetqt.Activo()) {
        BloquearMenues();
        Temporizadores.timetqt.Encender();
    }
}
