/*
 * Builds the text of one ticket: a record H, to which the VAT sums are joined, and a record L for
 * each line. The constructor prepares both records and the shop's VAT rates, pendientes gives a
 * reader that selects just the columns these records ask for, and componer turns each ticket read
 * into its file. The rows must come from that reader, because the columns are found by position.
 */
#include "interchange/tickets/zerbalregistros.h"

#include <cmath>
#include <numeric>

#include "core/convert/conversiones.h"
#include "core/shop/plu.h"
#include "interchange/templates/seleccion.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

using namespace campo;

namespace {

// The minus takes one of the places and stands before the filling: -3.5 in 8 places is "-" and a
// field of 7.
QString conPunto(double valor, int ancho) {
    const QString texto = plainNumber(std::fabs(valor));
    return valor < 0 ? QString(u'-' + FormatearNumeroAncho(texto, ancho - 1))
                     : FormatearNumeroAncho(texto, ancho);
}

CampoRegistro dinero(const QString& columna) {
    return {{columna}, [](const DatosCampo& d) { return conPunto(roundHalfEven(d[0].number(), 2), 8); }};
}

// A blank code still takes its thirteen places, so that the fields after it don't move.
QString textoBarras(const Value& barras) {
    return isBlank(barras.text()) ? QString(13, u' ') : barras.text();
}

QString codigoBarras(const DatosCampo& d) { return textoBarras(d[0]); }
QString importeTiquet(const DatosCampo& d) { return conPunto(d[0].number(), 8); }
QString fechaLarga(const DatosCampo& d) { return leftField(d[0].date().toString(u"ddMMyyyy"), 8); }
QString plu(const DatosCampo& d) { return cifras(PluDeCodigo(int(d[0].whole())), 4); }

QString clase(const DatosCampo& d) {
    if (esAnulado(d[0])) return esLocal(d[0]) ? "B" : "A";
    return esLocal(d[0]) ? "L" : "V";
}

// Columns: units, weight.
QString cantidad(const DatosCampo& d) {
    // Without units the weight goes, with three decimals. Both forms are meant for seven places,
    // so negative units ask for six digits and leave one for the minus.
    const double unidades = d[0].number();
    if (unidades == 0) return conPunto(roundHalfEven(d[1].number(), 3), 7);
    return cifras(unidades, unidades < 0 ? 6 : 7);
}

// clang-format off
Registro registroH() {  // the sums by VAT type follow
    return {"H",
            entero("c.seccion", 2),
            entero("c.balanza", 2),
            entero("c.vended", 4),
            {{"c.codbar"}, codigoBarras},
            entero("c.numlin", 3),
            {{"c.importe"}, importeTiquet},
            {{"c.stpetic"}, clase},
            {{DiaDeFila(CatalogoCabeceras())}, fechaLarga},
            hora("c.hora")};
}

Registro registroL() {
    return {"L",
            entero("c.seccion", 2),
            {{"c.codbar"}, codigoBarras},
            entero("t.numlin", 3),
            {{"t.code"}, plu},
            dinero("t.price"),
            {{"t.units", "t.weight"}, cantidad},
            dinero("t.amount"),
            siNegativo("t.amount", "-", "+"),
            siCero("t.units", "P", "U"),
            siCero("t.lincan", "N", "S"),
            entero("t.code", 6),
            entero("t.iva", 1)};
}
// clang-format on

}  // namespace

RegistrosZerbal::RegistrosZerbal(const Database& tienda)
    : tienda(tienda), h(registroH()), l(registroL()), dia(h.columna(DiaDeFila(CatalogoCabeceras()))) {
    // The types run from 0 to 4, and the position in the array is the type. If a type has several
    // rows, the first by rowid counts.
    for (int tipoIva = 0; double& deTienda : porcentajes)
        deTienda = tienda.value("select valor from iva where tipo=? order by rowid", {tipoIva++}).number();
}

LectorTiquets RegistrosZerbal::pendientes() const {
    // "is not" also takes lines whose mark is null, which "<>" would leave out.
    return {tienda, h.columnas(), l.columnas(), {.lineas = "t.reserv3 is not 'SI'"}};
}

QString RegistrosZerbal::sumasIva(const TiquetLeido& tiquet) const {
    std::array<double, tiposIva> bases = {}, brutos = {};
    for (const Values& linea : tiquet.lineas) {
        // A negative type becomes a huge number by the cast, so the single comparison below
        // rejects it together with the types above 4.
        const size_t cual = size_t(linea[iva].whole());
        if (linea[cancelada].isTrue() || cual >= tiposIva) continue;
        const Value& suyo = linea[porcentaje];  // null in lines that an older version has stored
        brutos[cual] += linea[importe].number();
        // The rate stored with the line goes before the shop's present one, so a later change of
        // rates doesn't alter an old ticket that has its own.
        bases[cual] +=
            CalcularImporteSinIva(linea[importe].number(), suyo.isNull() ? porcentajes[cual] : suyo.number());
    }
    // Unrounded, 10.10 - 10 has too many digits for its field.
    const auto suma = [](double valor) { return conPunto(roundHalfEven(valor, DecimalesPrecio()), 8); };
    // Eleven fields follow: the sum of the bases, the five bases and the five gross amounts. The
    // total is added up before rounding: with two decimals, bases of 1.004 and 1.004 show 1.00
    // each and 2.01 together.
    QString texto = suma(std::accumulate(bases.begin(), bases.end(), 0.0));
    for (const double base : bases) texto += suma(base);
    for (const double bruto : brutos) texto += suma(bruto);
    return texto;
}

FicheroTiquet RegistrosZerbal::componer(const TiquetLeido& tiquet) const {
    const Values& cabecera = tiquet.cabecera;
    const RegNombreTiquet numeros{.balanza = cabecera[balanza].whole(),
                                  .seccion = cabecera[seccion].whole(),
                                  .numero = cabecera[numero].whole(),
                                  .tipo = TipoEnNombre(cabecera[tipo]),
                                  .cliente = cabecera[cliente].whole(),
                                  .vendedor = cabecera[vendedor].whole()};
    QStringList registros{h.linea(cabecera) + sumasIva(tiquet)};
    // Cancelled lines get their record too, though sumasIva leaves them out.
    for (const Values& linea : tiquet.lineas) registros << l.linea(linea);
    const QDate suDia = cabecera[dia].date();
    return {registros, NombreFicheroTiquet(numeros, suDia), numeros, suDia, textoBarras(cabecera[barras])};
}
