#include "reports/query/totales.h"

#include <cmath>

#include "platform/text/numbers.h"

namespace {

constexpr int ultimoVendedor = 600;

// Rounded at each step, so that a year's sum carries no binary dust into a half cent or a zero.
void sumar(double& suma, double importe) {
    if (importe != 0) suma = std::rint((suma + importe) * 1e6) / 1e6;
}

void sumarPago(TotalesTiquets& totales, const Tiquet& tiquet) {
    const auto pago = size_t(tiquet.tipoPago);
    if (pago >= totales.TotPago.size()) return;
    sumar(totales.TotPago[pago], tiquet.importe);
    const double vendedor = roundHalfEven(regionalNumber(tiquet.vended).value_or(-1));
    if (vendedor >= 0 && vendedor <= ultimoVendedor)
        sumar(totales.TotVendedorPago[int(vendedor)][pago], tiquet.importe);
}

void sumarIva(TramosIva& total, const TramosIva& tiquet) {
    for (size_t i = 0; i < total.size(); ++i) {
        if (total[i].por == 0) total[i].por = tiquet[i].por;
        sumar(total[i].base, tiquet[i].base);
        sumar(total[i].imp, tiquet[i].imp);
    }
}

}  // namespace

TotalesTiquets SumarTiquets(const Tiquets& tiquets) {
    TotalesTiquets totales;
    for (const auto& tiquet : tiquets) {
        if (tiquet->dia.isValid()) {
            totales.FechaPrimera = std::min(totales.FechaPrimera, tiquet->dia);
            totales.FechaUltima = std::max(totales.FechaUltima, tiquet->dia);
        }
        if (tiquet->marcado) continue;
        sumarPago(totales, *tiquet);
        if (tiquet->tipo != TipoDescartado && tiquet->tipo != TipoRecarga)
            sumarIva(totales.TotIva, tiquet->iva);
    }
    return totales;
}
