/*
 * Describes how tickets and their lines are shown: each column has a title, a width and a function
 * that takes a row and gives its text. The helpers texto and cifra make such a function from a
 * pointer to a field, while codes go through the Texto functions at the end. Those functions also
 * serve the lines of the paper reports, so a change to one shows in both. The two lists are built
 * on first use and then shared.
 */
#include "reports/query/columnas.h"

#include <map>

#include "core/texts/tiposventa.h"
#include "platform/text/numbers.h"

namespace {

// One inch in twips.
constexpr int normal = 1440;

template <class Fila>
Columna<Fila> texto(const Caption& rotulo, int ancho, QString Fila::*campo) {
    // The function holds only which field to read, not a row, so one column serves all rows.
    return {rotulo, ancho, [campo](const Fila& fila) { return fila.*campo; }};
}

// Numero is left open so that whole numbers and decimals can share this.
template <class Fila, class Numero>
Columna<Fila> cifra(const Caption& rotulo, int ancho, Numero Fila::*campo) {
    return {rotulo, ancho, [campo](const Fila& fila) { return regionalText(fila.*campo); }};
}

std::vector<Columna<Tiquet>> columnasTiquet() {
    std::vector<Columna<Tiquet>> columnas{
        texto(Txt::Fecha, 1000, &Tiquet::fecha),
        texto(Txt::Hora, 1000, &Tiquet::hora),
        {Txt::ColumnaNumeroTiquet, 1000, TextoNumero},
        texto(Txt::Seccion, 700, &Tiquet::seccion),
        cifra(Txt::Balanza, 700, &Tiquet::balanza),
        texto(Txt::Vendedores, 1000, &Tiquet::vended),
        texto(Txt::ColumnaLineas, 700, &Tiquet::numlin),
        texto(Txt::CampoLineasCanceladas, normal, &Tiquet::lincan),
        cifra(Txt::Importe, normal, &Tiquet::importe),
        texto(Txt::Cliente, normal, &Tiquet::codcli),
        texto("EAN13", 1700, &Tiquet::codbar),
        {Txt::Tipo, normal, TextoTipo},
        {Txt::ColumnaEstado, normal, TextoEstado},
        {Txt::FormaPago, 1300, TextoPago},
        cifra(Txt::Entregado, 1500, &Tiquet::entregado),
        cifra(Txt::Cambio, 700, &Tiquet::cambio),
        cifra(Txt::Descuento, 770, &Tiquet::descuento),
        texto(Txt::Factura, 2000, &Tiquet::factura),
    };
    // Each tax slot adds three columns, used or not. They follow the 18 fixed ones, so those of
    // slot i begin at index 18 + 3i: slot 2 at 24.
    for (size_t i = 0; i < TramosIva().size(); ++i) {
        columnas.insert(columnas.end(),
                        {{Txt::PorcentajeIva, 700, [i](auto& t) { return withDecimals(t.iva[i].por, 2); }},
                         {Txt::Base, 700, [i](auto& t) { return regionalText(t.iva[i].base); }},
                         {Txt::Cuota, 700, [i](auto& t) { return regionalText(t.iva[i].imp); }}});
    }
    // These come after the tax columns, so their index depends on how many slots there are.
    columnas.push_back(texto(Txt::NombreEnFactura, 2000, &Tiquet::nombreCliente));
    columnas.push_back(texto(Txt::NifEnFactura, 2000, &Tiquet::nifCliente));
    return columnas;
}

QString nombreDe(const std::map<int, Caption>& nombres, int codigo) {
    // Looks the code up with find(), so an unknown one gives an empty text and no exception.
    const auto hallado = nombres.find(codigo);
    return hallado == nombres.end() ? QString() : hallado->second.text();
}

}  // namespace

const std::vector<Columna<Tiquet>>& ColumnasTiquet() {
    // Built at the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static const auto columnas = columnasTiquet();
    return columnas;
}

const std::vector<Columna<LineaTiquet>>& ColumnasLinea() {
    static const std::vector<Columna<LineaTiquet>> columnas{
        texto(Txt::Linea, 800, &LineaTiquet::numlin),
        texto(Txt::Codigo, 1000, &LineaTiquet::code),
        texto(Txt::Plu, 1000, &LineaTiquet::plu),
        texto(Txt::Texto, 2000, &LineaTiquet::item),
        cifra(Txt::Precio, 1000, &LineaTiquet::price),
        cifra(Txt::Peso, 1000, &LineaTiquet::weight),
        cifra(Txt::Unidades, 1000, &LineaTiquet::units),
        cifra(Txt::RotuloTotal, 1000, &LineaTiquet::amount),
        {Txt::Cancelado, 1000, TextoCancelada},
        cifra(Txt::RotuloIva, 500, &LineaTiquet::iva),
        cifra(Txt::PorcentajeIva, 600, &LineaTiquet::porcentaje),
    };
    return columnas;
}

// Passing through a number drops leading zeros, and whatever follows the digits: "000123" reads
// 123.
QString TextoNumero(const Tiquet& tiquet) { return regionalText(leadingNumber(tiquet.nume)); }

QString TextoTipo(const Tiquet& tiquet) {
    static const std::map<int, Caption> propios{
        {TipoDescartado, "Descart."}, {TipoRecarga, "Recar."}, {14, "Cancel."}};
    const Caption venta = NombreTipoVenta(tiquet.tipo);
    // The general names of sale types go first; those above are used only for a code that has none
    // there.
    return venta.isEmpty() ? nombreDe(propios, tiquet.tipo) : venta.text();
}

QString TextoPago(const Tiquet& tiquet) {
    // Codes 0, 1 and 2 match the positions in TotPago that the text report prints.
    static const std::map<int, Caption> pagos{
        {0, Txt::Efectivo}, {1, Txt::Tarjeta}, {2, Txt::Cheque}, {12, "Order"}};
    return nombreDe(pagos, tiquet.tipoPago);
}

QString TextoEstado(const Tiquet& tiquet) {
    return LeerTextoIdioma(tiquet.marcado ? Txt::Cancelado : Txt::Correcto);
}

QString TextoCancelada(const LineaTiquet& linea) {
    return LeerTextoIdioma(linea.cancelada ? Txt::Si : Txt::No);
}
