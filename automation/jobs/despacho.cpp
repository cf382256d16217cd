/*
 * Carries out a request given as text, two characters of code and then its parameter, and turns
 * the outcome into a reply, a result and a marker. RealizaAccion checks the text and finds the
 * row; despachar runs it and combines three sources: whether the job ran, Estado.ErrorComunicacion
 * and what the job wrote into its Encargo. EjecutarOrdenInicio does the same for the start order
 * and ends the program with the result. DejarFalloDeOrden runs nothing and just leaves the failed
 * marker.
 */
#include "automation/jobs/despacho.h"

#include "automation/jobs/encargo.h"
#include "automation/jobs/trabajo.h"
#include "automation/shops/grupo.h"
#include "core/log/intentar.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "scale/link/monitor.h"

namespace {

using enum ResultadoTrabajo;

// Codes that need handling of their own. The row of 58 does no work, so a flag left by something
// earlier must not make it fail.
constexpr int importar = 17, importarYEnviar = 34, sinEnvio = 58, recogerYEnviar = 68;

// "17abc.dat" gives 17, and the caller takes "abc.dat" as the parameter. Two characters that are
// no number give nothing.
std::optional<int> codigoDe(const QString& valor) {
    const auto numero = regionalNumber(valor.left(2));
    return numero ? std::optional(int(roundHalfEven(*numero))) : std::nullopt;
}

// These answer by the error flag, and take the monitor away.
bool esComunicacion(int codigo) { return (codigo >= 1 && codigo <= 16) || codigo == 19; }

// Two actions leave another marker than the command of the same work.
MarcaTrabajo marcaDe(int codigo, const Trabajo& trabajo) {
    // The table has Envio for both. Here 34 leaves no marker, so its failure has to be told in the
    // reply, and 68 leaves that of a reception.
    if (codigo == importarYEnviar) return MarcaTrabajo::Ninguna;
    return codigo == recogerYEnviar ? MarcaTrabajo::Recepcion : trabajo.marca;
}

// With several shops the user reads the monitor before the launcher goes on to the next.
void esperarAlUsuario(int codigo) {
    static const QList<int> esperan{1, 2, 7, 8, 9, 12, 13, 15, 16, 17, 19, 33, 34, 59, 60, 68, 69};
    if (!Estado.ModoMultitienda || !Areas.HayPrincipal || !esperan.contains(codigo)) return;
    // After this the loop keeps handling events until the monitor is gone or FinTrabajoMulti is
    // set. gastarLista sets that flag, so a launcher's list of imports doesn't wait here.
    if (Monitor.Visible) TerminarMonitor();
    const EsperaAlUsuario espera;
    while (Monitor.Visible && !Estado.FinTrabajoMulti) HacerEventos();
}

// The launcher's list serves one import.
void gastarLista() {
    if (!hasMarker("multiimp.ord")) return;
    Estado.FinTrabajoMulti = true;
    IntentarConFicheros([&] { removeFile(besideProgram("multiimp.ord")); });
}

QString respuestaDeImportacion(const Encargo& encargo) {
    if (encargo.exitoImport == ImportCerrada) return "003";
    return encargo.exitoImport == ImportSinFormato ? "004" : "000";
}

// For example, 34 with the flag at 1 has no marker and isn't among the communication codes, so its
// "000" becomes "002" at the end. 68 with the same flag keeps "000", because its reception marker
// tells of the failure.
RespuestaAccion despachar(int codigo, const Trabajo& trabajo, Encargo& encargo) {
    const MarcaTrabajo marca = marcaDe(codigo, trabajo);
    // Stands ready while the job runs, to leave the marker as failed. It is withdrawn right after,
    // when the true result can be written.
    Areas.TrabajoInterrumpido = [marca] { DejarResultado(marca, false); };
    const bool corrio = RealizarTrabajo(trabajo, encargo);
    Areas.TrabajoInterrumpido = doesNothing;

    // The flag may be older than an action that has nothing to do with the scales.
    const bool conBalanzas =
        codigo == importarYEnviar || (marca != MarcaTrabajo::Ninguna && codigo != sinEnvio);
    const bool error = conBalanzas && Estado.ErrorComunicacion != 0;
    if (!corrio || (error && esComunicacion(codigo))) {
        encargo.respuesta = "002";
    } else if (codigo == importar) {
        encargo.respuesta = respuestaDeImportacion(encargo);
    }
    // Compares the beginning, since a reply may carry data after its "000". Any other reply, such
    // as "003" for a closed import, makes the result Fallido.
    if (error || !encargo.respuesta.startsWith(u"000")) encargo.resultado = Fallido;
    // Without a marker only the reply tells it.
    if (encargo.resultado == Fallido && marca == MarcaTrabajo::Ninguna && encargo.respuesta == u"000")
        encargo.respuesta = "002";
    if (corrio && (codigo == importar || codigo == importarYEnviar)) gastarLista();

    // Before the wait: leaving the monitor clears the flag.
    DejarResultado(marca, encargo.resultado != Fallido);
    esperarAlUsuario(codigo);
    if (esComunicacion(codigo) && Monitor.Visible) MostrarMonitor(false);
    return {encargo.respuesta, encargo.resultado};
}

}  // namespace

RespuestaAccion RealizaAccion(const QString& valor) {
    if (Parametros.LogSistema) EscribirLog("Recibida Orden del plugin --> " + valor);
    const auto codigo = codigoDe(valor);
    Encargo encargo{.parametro = valor.mid(2), .deComando = false};
    // An import without files in its parameter is accepted only if the launcher's list is there.
    if (!codigo || (codigo == importar && encargo.parametro.isEmpty() && !hasMarker("multiimp.ord")))
        return {"001", Fallido};
    const Trabajo* trabajo = BuscarCodigo(*codigo);
    // An unknown code gets the reply "000"; just the result says that nothing was done, and no
    // marker is left.
    if (!trabajo) return {"000", Fallido};
    const AttendanceScope nadie(Attendance::Nobody);
    const SistemaOcupado ocupado;
    return despachar(*codigo, *trabajo, encargo);
}

void EjecutarOrdenInicio() {
    const QString accion = Estado.CodigoAccion;
    auto [respuesta, resultado] = RealizaAccion(accion);
    EscribirLog("Acción " + accion + ", respuesta " + respuesta);
    // These two codes open the windows for articles and price changes. If the edit didn't fail and
    // both files are there, the shop is transferred, and the outcome of that replaces the result.
    const bool editaArticulos = accion == u"21" || accion == u"31";
    if (editaArticulos && resultado != Fallido && hasMarker("tiendas.mdb") && hasMarker("shoptras.txt"))
        resultado = TransferShop(Estado.NumeroTienda, resultado);
    TerminarTrabajo(resultado);
}

void DejarFalloDeOrden() {
    const auto codigo = codigoDe(Estado.CodigoAccion);
    // Uses marcaDe like the real run, so the same marker is touched. An unreadable or unknown code
    // leaves nothing.
    if (const Trabajo* trabajo = codigo ? BuscarCodigo(*codigo) : nullptr)
        DejarResultado(marcaDe(*codigo, *trabajo), false);
}
