/*
 * Keeps the lines, lights, progress bar and buttons of the communications monitor in the shared
 * Monitor object, and tells the window through AlMostrar when visibility is set. A run begins with
 * IniciarMonitor, writes lines and bar steps, and ends with TerminarMonitor. A stop by the user
 * travels through Estado.DetenerComunicacion, which the next IniciarMonitor clears.
 */
#include "scale/link/monitor.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/pump/pump.h"
#include "scale/link/conexion.h"

namespace {

constexpr qsizetype lineasGuardadas = 10000;

void trazar(const QString& texto) {
    if (Parametros.LogSistema) EscribirLog(texto);
}

}  // namespace

void MostrarMonitor(bool visible) {
    Monitor.Visible = visible;
    Monitor.AlMostrar();
}

void IniciarMonitor() {
    Estado.DetenerComunicacion = false;
    const bool paraVer = Marcas.VerMonitorArticulos || Estado.LineaComandos.isEmpty();
    // A run that begins while the monitor is visible keeps the lines and the error banner, but the
    // stop request has been cleared already.
    if (!paraVer || Monitor.Visible) return;
    Monitor.Error = false;
    Monitor.Motivo.clear();
    Monitor.Barra = 0;
    VaciarMonitor();
    Monitor.DetenerVisible = !Estado.ComandoEnCurso;
    if (!Estado.MonitorOculto) MostrarMonitor(true);
    HacerEventos();
}

void TerminarMonitor() {
    Monitor.PuedeSalir = true;
    if (Estado.ErrorComunicacion == 0) Monitor.Barra = Monitor.BarraMaxima;  // else it stands where it ended
}

void VaciarMonitor() {
    Monitor.LineasOlvidadas += int(Monitor.Lineas.size());
    Monitor.Lineas.clear();
}

void MostrarDato(const QString& linea) {
    // Tested before appending, so the list can reach 10001 lines here and then starts again with
    // the new one. MostrarInfo adds its three without this test.
    if (Monitor.Lineas.size() > lineasGuardadas) VaciarMonitor();
    Monitor.Lineas.append(linea);
    trazar(linea);
}

void MostrarYAnotar(const QString& linea) {
    MostrarDato(linea);
    // MostrarDato has logged the line already when LogSistema is on; the test keeps it from
    // standing there twice.
    if (!Parametros.LogSistema) EscribirLog(linea);
}

void MostrarInfo(const QString& titulo) {
    Monitor.Lineas << QString(75, u'#') << titulo << " ";
    trazar(titulo);
}

void IniciarBarraMonitor(double maximo) {
    Monitor.Barra = 0;
    // At least 1, so a run with nothing to count still has a bar with a range above zero.
    Monitor.BarraMaxima = qMax(1.0, maximo);
}

void AvanzarBarraMonitor() { Monitor.Barra = qMin(Monitor.Barra + 1, Monitor.BarraMaxima); }

void DetenerMonitor() {
    if (Estado.ComandoEnCurso) return;
    Monitor.LuzEnvio = Monitor.LuzRecibe = Luz::Negra;
    Monitor.Texto = LeerTextoIdioma(Txt::Deteniendo);
    trazar("Proceso de Comunicaciones Cancelado por Usuario");
    Estado.ErrorComunicacion = 1;
    Estado.DetenerComunicacion = true;
    Monitor.PuedeDetener = false;
    ConexionBalanza.hurryUp();
}

void SalirMonitor(bool principalVisible) {
    VaciarMonitor();
    Estado.ErrorComunicacion = 0;
    EscribirLog("Pulsado Salir en FRMMONITOR...OrdenMulti:" + Estado.CodigoAccion +
                " FrmCorvane.visible:" + (principalVisible ? "True" : "False"));
    Monitor.UltimoContacto.clear();
    if (Estado.ModoMultitienda) Estado.FinTrabajoMulti = true;
    MostrarMonitor(false);
}
