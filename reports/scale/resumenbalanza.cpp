/*
 * Prints the scale's VAT in two spells of work, with the user's choices between them. Each spell
 * holds its own `SistemaOcupado` and links anew; none is held while a dialog is open. Notices
 * gather in one `Message`, shown when the work is over. The copy is emptied once the first link is
 * up and filled after printing, so a run that breaks off in between leaves no old figures.
 */
#include "reports/scale/resumenbalanza.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/ping.h"
#include "reports/paper/impresos.h"
#include "scale/link/conexion.h"
#include "scale/link/motivo.h"

namespace {

void guardarCopia(const QStringList& renglones) { replaceTextLines(besideProgram("bal.iva"), renglones); }

// `aviso`, here and below: what the user is told afterwards. A message box may stay open all night, and must
// hold no work.
bool enlazar(Message& aviso) {
    Switch_mode();
    if (Estado.EstadoEnlace != 0) aviso = {"No existe conexión con Balaza..."};
    return Estado.EstadoEnlace == 0;
}

// No answer to the ping is only logged; a missing link or missing totals fill `aviso` instead.
std::optional<Periodo> diasConsolidados(Message& aviso) {
    const SistemaOcupado ocupado;
    if (!ComprobarPing(Parametros.IpBalanzaActual)) {
        EscribirLog("Resumen Impuestos Balanza: " + MotivoSinRespuesta(Parametros.IpBalanzaActual));
        return {};
    }
    if (!enlazar(aviso)) return {};
    guardarCopia({});
    const ServerRows dias = ConexionBalanza.query("select min(date),max(date) from mbd.totalvats");
    // Without `group by`, an empty table still gives one row, of nulls, so `dias[0]` is there.
    if (!dias[0][0].isNull()) return Periodo{dias[0][0].date(), dias[0][1].date()};
    aviso = {"No existen totales consolidados por fechas en la Balanza...", Icon::Warning};
    return {};
}

// The last day counts whole: up to 31 March means `date<` 1 April. Within a code the rate used
// earliest comes first, and `SumaIva` takes the first one that isn't zero for tax stored without a
// rate.
ServerRows leerImpuestos(const Periodo& periodo) {
    return ConexionBalanza.query(
        "select vatcode,percentage,sum(base),sum(tax) from mbd.taxeshtickets where date>=? and date<? "
        "group by vatcode,percentage order by vatcode,min(date)",
        {periodo.primero, periodo.ultimo.addDays(1)});
}

void imprimir(const Periodo& periodo, const ServerRows& impuestos, const PrinterChoice& impresora) {
    const QString titulo = LeerTextoIdioma(Txt::ResumenImpuestos);
    LinePrinter papel(impresora, titulo);
    QStringList copia;
    const auto enAmbos = [&](const QString& renglon) {
        papel.line(renglon);
        copia += renglon;
    };
    ImprimirCabeceraPagina(papel);
    papel.font.size = 12;
    papel.line();
    // Without rows the headings are left out, but the underline and the totals are still printed.
    if (!impuestos.isEmpty()) {
        enAmbos(RenglonPeriodo(Txt::Desde, periodo.primero, Txt::Hasta, periodo.ultimo));
        papel.line();
        enAmbos(titulo);
        papel.line();
        ImprimirRenglones(papel, CabeceraIva());
    }
    SumaIva iva;
    ResumenIva suma;
    for (const auto fila : impuestos) {
        const Value por = fila[1], base = fila[2], cuota = fila[3];
        // A row with a null here gets no line, yet its other amounts enter the totals.
        if (!por.isNull() && !base.isNull() && !cuota.isNull())
            iva.anadir(int(fila[0].whole()), {por.number(), base.number(), cuota.number()});
        suma.base += base.number();
        suma.cuota += cuota.number();
    }
    for (const TramoIva& tramo : iva.tramos()) enAmbos(RenglonTramo(tramo));
    enAmbos(SubrayadoIva());
    copia += ImprimirTotalesIva(papel, suma, !impuestos.isEmpty());
    papel.end();
    guardarCopia(copia);
}

}  // namespace

void ResumenImpuestosBalanza(const std::function<std::optional<Periodo>(const Periodo&)>& elegir) {
    Message aviso;
    const auto disponible = diasConsolidados(aviso);
    // Each step runs only if the one before gave something, so a cancelled choice ends without
    // printing or notice.
    const auto periodo = disponible ? elegir(*disponible) : std::nullopt;
    const auto impresora = periodo ? askPrinter(LeerTextoIdioma(Txt::ResumenImpuestos)) : std::nullopt;
    if (impresora) {
        // The automatic cycle may have used and closed the connection while the user chose.
        const SistemaOcupado ocupado;
        if (enlazar(aviso)) imprimir(*periodo, leerImpuestos(*periodo), *impresora);
    }
    if (!aviso.text.isEmpty()) showMessage(aviso);
}
