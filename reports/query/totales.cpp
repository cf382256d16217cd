/*
 * Adds up listed tickets in one pass: days, payments, then VAT. A marked ticket drops out after
 * the days, a discarded one or a `TipoRecarga` after the payments. `SumaIva` holds tax without a
 * rate apart until `tramos()`, as the type's first rate may come later.
 */
#include "reports/query/totales.h"

#include "platform/text/numbers.h"

namespace {

// Rounded at each step, so that a year's sum carries no binary dust into a half cent or a zero.
void sumar(double& suma, double importe) {
    if (importe != 0) suma = std::rint((suma + importe) * 1e6) / 1e6;
}

void sumarPago(TotalesTiquets& totales, const Tiquet& tiquet) {
    const auto pago = size_t(tiquet.tipoPago);
    // A negative number turns huge as `size_t`, so this drops it along with 3 and above.
    if (pago >= totales.TotPago.size()) return;
    sumar(totales.TotPago[pago], tiquet.importe);
    sumar(totales.TotVendedorPago[leadingWhole(tiquet.vended)][pago], tiquet.importe);
}

void sumar(TramoIva& suma, const TramoIva& tramo) {
    sumar(suma.base, tramo.base);
    sumar(suma.imp, tramo.imp);
}

}  // namespace

void SumaIva::anadir(int tipo, const TramoIva& tramo) {
    Tipo& suyo = tipos[tipo];
    // Done before the return below, so that a type without sales still gets a line at its rate.
    if (suyo.primera == 0) suyo.primera = tramo.por;
    if (tramo.base == 0 && tramo.imp == 0) return;
    // A base of 100 with tax 21 at rate 0 lacks its rate; 100 with tax 0 is a true zero rate.
    sumar(tramo.por == 0 && tramo.imp != 0 ? suyo.sinTasa : suyo.porTasa[tramo.por], tramo);
}

std::vector<TramoIva> SumaIva::tramos() const {
    std::vector<TramoIva> todos;
    // `suma` is a copy, so merging leaves the stored sums as they are.
    for (auto [tipo, suma] : tipos) {
        if (suma.porTasa.empty() || suma.sinTasa.base != 0 || suma.sinTasa.imp != 0)
            sumar(suma.porTasa[suma.primera], suma.sinTasa);
        for (const auto& [por, tramo] : suma.porTasa) todos.push_back({por, tramo.base, tramo.imp});
    }
    return todos;
}

TotalesTiquets SumarTiquets(const Tiquets& tiquets) {
    TotalesTiquets totales;
    SumaIva iva;
    for (const auto& tiquet : tiquets) {
        if (tiquet->dia.isValid()) {
            totales.FechaPrimera = std::min(totales.FechaPrimera, tiquet->dia);
            totales.FechaUltima = std::max(totales.FechaUltima, tiquet->dia);
        }
        if (tiquet->marcado) continue;
        sumarPago(totales, *tiquet);
        if (tiquet->tipo == TipoDescartado || tiquet->tipo == TipoRecarga) continue;
        for (int tipo = 0; const TramoIva& tramo : tiquet->iva) iva.anadir(tipo++, tramo);
    }
    totales.TotIva = iva.tramos();
    return totales;
}
