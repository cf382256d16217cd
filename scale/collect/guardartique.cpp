/*
 * Stores a ticket from the scale as a header in `cabecera`, its lines in `tickets`, a row in
 * `descuentos` if it was reduced, and a receipt. GuardarTique checks the ticket, returns false if
 * it is already stored, and otherwise writes all of it within one storeTogether call. The VAT
 * breakdown is worked out first, because both the header and the lines take their rates from it. A
 * refund also marks the ticket it refunds.
 */
#include <cmath>

#include "core/convert/codigobarras.h"
#include "core/convert/conversiones.h"
#include "core/shop/plu.h"
#include "core/shop/tienda.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/collect/cotejo.h"
#include "scale/collect/filas.h"
#include "scale/collect/totales.h"

namespace {

// `cabecera` has a rate, base and tax column for each type from 0 to 5, so a larger number needs
// new columns too.
constexpr int TiposIva = 6;

// The scale's own code wins. Twelve digits get the check digit as the thirteenth, and any other
// text is kept as it is. Only a ticket without a code gets a generated one, for which the first
// line's `Code` is used, or 0 if there are no lines.
QString codigoBarras(const RegTique& tique) {
    const QString propio = tique.codbar;
    if (propio.size() == 12 && std::all_of(propio.begin(), propio.end(), [](QChar c) { return c.isDigit(); }))
        return propio + QString::number(DigitoControlEan(propio));  // scales leave the check digit out
    if (!propio.isEmpty()) return propio;
    return GenerarCodigoBarras({.typtic = tique.typtic,
                                .balanza = tique.balanza,
                                .seccion = tique.seccion,
                                .nume = tique.nume,
                                .vended = tique.vended,
                                .importe = tique.importe},
                               tique.lineas.empty() ? 0 : tique.lineas.front().Code);
}

// Rate, base and tax of each VAT type, without the cancelled lines. Lines of one rate tell it better than the
// shop, whose rates may have changed or never been entered.
struct DesgloseIva {
    double porcentaje[TiposIva] = {}, base[TiposIva] = {}, cuota[TiposIva] = {};

    // A line's own rate comes first, even if it is 0. Otherwise its type's rate is used, and a
    // type outside 0 to 5 gives 0.
    double de(const RegLineaTique& linea) const {
        if (!linea.porcentajeIva.isNull()) return linea.porcentajeIva.number();
        return linea.tipoIva >= 0 && linea.tipoIva < TiposIva ? porcentaje[linea.tipoIva] : 0;
    }

    DesgloseIva(TotalesPendientes& totales, const RegTique& tique) {
        for (int tipo = 0; tipo < TiposIva; ++tipo) porcentaje[tipo] = totales.porcentajeIva(tipo);
        // An annulled ticket keeps the shop's rates, with every base and tax at 0.
        if (tique.anulado()) return;
        double importe[TiposIva] = {};
        std::optional<double> comun[TiposIva];
        for (const RegLineaTique& linea : tique.lineas) {
            const int tipo = linea.tipoIva;
            if (linea.cancelada || tipo < 0 || tipo >= TiposIva) continue;
            const double suyo = de(linea);
            // Holds the rate that all lines of the type share so far, or the shop's once they
            // differ. With 10 in the shop, lines at 4 and 4 give 4, while lines at 4 and 5 give 10
            // and stay there. `porcentaje` must not change inside this loop, since it is both the
            // fallback here and the rate of lines without their own.
            comun[tipo] = comun[tipo].value_or(suyo) == suyo ? suyo : porcentaje[tipo];
            // The base is rounded after each line, so it stays in whole cents while it grows.
            base[tipo] = roundHalfEven(base[tipo] + CalcularPrecioSinIva(linea.importe, suyo), 2);
            importe[tipo] += linea.importe;
        }
        for (int tipo = 0; tipo < TiposIva; ++tipo) {
            // The tax is what remains of the total, not a sum of its own, so base and tax add up
            // to the amount of the lines: 11.00 with a base of 10.00 leaves 1.00.
            cuota[tipo] = roundHalfEven(importe[tipo] - base[tipo], 2);
            // A type without lines keeps the shop's rate.
            porcentaje[tipo] = comun[tipo].value_or(porcentaje[tipo]);
        }
    }
};

// `numlin` counts the cancelled lines too, and `lincan` says how many they are. A refund is marked
// in `abono` with the number of its origin; `abonado` and `ticketabono` start empty, and
// marcarAbonado fills them in when a refund of this ticket is stored later.
void guardarCabecera(const Database& tienda, const RegTique& tique, const TextosTique& textos,
                     const DesgloseIva& iva) {
    const auto canceladas = std::count_if(tique.lineas.begin(), tique.lineas.end(),
                                          [](const RegLineaTique& linea) { return linea.cancelada; });
    AnadirFila(tienda, "cabecera",
               {{"nume", textos.nume},
                {"seccion", textos.seccion},
                {"balanza", tique.balanza},
                {"vended", textos.vended},
                {"numlin", QString::number(tique.lineas.size())},
                {"lincan", QString::number(canceladas)},
                {"importe", tique.importe},
                {"fecha", textos.fecha},
                {"hora", textos.hora},
                {"d_fecha", textos.dia},
                {"d_hora", textos.instante},
                {"onoff", textos.onoff},
                {"stpetic", textos.estado},
                {"typtic", textos.typtic},
                {"codcli", textos.cliente},
                {"codbar", codigoBarras(tique)},
                {"reserv1", " "},
                {"reserv2", "/"},
                {"reserv3", "NO"},
                {"tipoPago", tique.tipoPago},
                {"cantidadEntre", tique.entregado},
                {"cambio", tique.cambio},
                {"totalweight", tique.peso},
                {"totalunits", tique.unidades},
                {"importe_bruto", tique.bruto},
                {"descuento", tique.descuento},
                {"cobrado", false},
                {"numlote", textos.lote},
                {"factura", textos.factura},
                {"abono", tique.tiqueOrigen != 0},
                {"ticketorigen", tique.tiqueOrigen},
                {"abonado", false},
                {"ticketabono", 0},
                {"por0", iva.porcentaje[0]},
                {"base0", iva.base[0]},
                {"imp0", iva.cuota[0]},
                {"por1", iva.porcentaje[1]},
                {"base1", iva.base[1]},
                {"imp1", iva.cuota[1]},
                {"por2", iva.porcentaje[2]},
                {"base2", iva.base[2]},
                {"imp2", iva.cuota[2]},
                {"por3", iva.porcentaje[3]},
                {"base3", iva.base[3]},
                {"imp3", iva.cuota[3]},
                {"por4", iva.porcentaje[4]},
                {"base4", iva.base[4]},
                {"imp4", iva.cuota[4]},
                {"por5", iva.porcentaje[5]},
                {"base5", iva.base[5]},
                {"imp5", iva.cuota[5]}});
}

// Date, time, scale, seller, number, section and type repeat those of the header, and CotejarTique
// counts the lines by them. The PLU is looked up from `Code` only if the line has none but does
// have a `Code`. Depending on the form of sale either `weight` or `units` is filled, and the other
// is 0.
void guardarLinea(const Database& tienda, const RegTique& tique, const TextosTique& textos,
                  const RegLineaTique& linea, double porcentaje) {
    AnadirFila(
        tienda, "tickets",
        {{"date", textos.fecha},
         {"hour", textos.hora},
         {"numbal", tique.balanza},
         {"vendor", textos.vended},
         {"nume", textos.nume},
         {"secc", textos.seccion},
         {"stpetic", textos.estado},
         {"typtic", textos.typtic},
         {"tipopago", tique.tipoPago},
         {"d_fecha", textos.dia},
         {"d_hora", textos.instante},
         {"numlote", textos.lote},
         {"factura", textos.factura},
         {"clienteT", textos.cliente},
         {"cliente", "0"},
         {"numlin", QString::number(linea.numlin)},
         {"code", QString::number(linea.Code)},
         {"plu", QString::number(linea.plu != 0 || linea.Code == 0 ? linea.plu : PluDeCodigo(linea.Code))},
         {"item", linea.nombre},
         {"var", " "},
         {"price", linea.precio},
         {"amount", linea.importe},
         {"importe_bruto", linea.bruto},
         {"descuento", linea.descuento},
         {"codi_pes", linea.porUnidades ? "1" : "0"},
         {"weight", linea.porUnidades ? 0 : linea.peso},
         {"units", linea.porUnidades ? linea.unidades : 0},
         {"lincan", linea.cancelada ? "1" : "0"},
         {"iva", linea.tipoIva},
         {"porcentaje", porcentaje},
         {"ivapercent", 0},
         {"dpt", QString::number(linea.familia)},
         {"reserv1", QString::number(linea.reservado)},
         {"reserv2", "/"},
         {"reserv3", "NO"}});
}

void guardarDescuento(const Database& tienda, const RegTique& tique) {
    // Gross and net are equal when nothing was taken off, and then there is no row.
    if (tique.bruto == tique.importe) return;
    AnadirFila(tienda, "descuentos",
               {{"fecha", tique.fecha},
                {"hora", tique.hora},
                {"nume", tique.nume},
                {"seccion", tique.seccion},
                {"balanza", tique.balanza},
                {"vended", tique.vended},
                {"typTic", tique.typtic},
                {"importeBruto", tique.bruto},
                {"importeNeto", tique.importe},
                {"descuentototal", tique.descuento}});
}

// The refunded ticket gets the number of its refund. Numbers run per seller and begin again, so the nearest
// one before is meant.
void marcarAbonado(const Database& tienda, const RegTique& tique, const TextosTique& textos) {
    // An annulled refund gives nothing back, so its origin stays as it was.
    if (tique.tiqueOrigen == 0 || tique.anulado()) return;
    // Refunds themselves and later tickets are left out. The same seller goes before nearness in
    // time: for a refund by seller 2 of number 15, that seller's number 15 of yesterday beats
    // seller 3's of this morning. If nothing matches, no row changes.
    tienda.execute(
        "update cabecera set abonado=-1,ticketabono=? where rowid=(select rowid from cabecera "
        "where nume=? and seccion=? and abono=0 and (d_fecha<? or d_fecha=? and d_hora<=?) "
        "order by vended=? desc,d_fecha desc,d_hora desc limit 1)",
        {tique.nume, digits(tique.tiqueOrigen, 5), textos.seccion, tique.fecha, tique.fecha, tique.hora,
         textos.vended});
}

}  // namespace

// Throws before anything is written, so a ticket with an unreadable date or an impossible amount
// leaves no trace in the shop.
void ComprobarTique(const RegTique& tique) {
    if (!tique.fecha.isValid())
        throw DatabaseError(DatabaseError::NotANumber, "fecha no válida: " + tique.momento);
    // Fifteen digits hold every cent of it, also in the sums.
    const auto comprobar = [](std::initializer_list<double> importes) {
        for (const double importe : importes)
            if (!(std::fabs(importe) < 1e12))
                throw DatabaseError(DatabaseError::OutOfRange,
                                    "importe no válido: " + plainNumber(importe).left(20));
    };
    comprobar({tique.bruto, tique.importe, tique.entregado, tique.cambio});
    for (const RegLineaTique& linea : tique.lineas) comprobar({linea.precio, linea.bruto, linea.importe});
}

bool GuardarTique(const Database& tienda, const RegTique& tique, MesesArchivados& archivo,
                  TotalesPendientes& totales) {
    ComprobarTique(tique);
    const TextosTique textos(tique);
    // This makes a repeated collection harmless: a ticket already in the shop or its archive adds
    // neither rows nor totals.
    if (EstaGuardado(tienda, tique, textos, archivo)) return false;
    storeTogether(tienda, [&](const Database&) {
        const DesgloseIva iva(totales, tique);
        marcarAbonado(tienda, tique, textos);
        guardarCabecera(tienda, tique, textos, iva);
        // By now `iva` holds the common rates, so a line without its own gets the one its header
        // shows for that type.
        for (const RegLineaTique& linea : tique.lineas)
            guardarLinea(tienda, tique, textos, linea, iva.de(linea));
        guardarDescuento(tienda, tique);
        AnotarRecibo(tienda, tique);
        // Comes after the inserts, so one that throws keeps the ticket out of the totals.
        totales.anadir(tique);
    });
    return true;
}
