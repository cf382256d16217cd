/*
 * Builds the text lines that several reports share, and leaves printing and writing to their
 * callers. For taxes, ResumirIva first turns the totals into a ResumenIva, from which TablaIva and
 * TotalesIva make lines. For tickets, each function makes one line, or a few, from the ticket or
 * one of its detail lines. Columns line up only because headings, underlines and figures use
 * matching widths, so a change to one needs the same change in the others.
 */
#include "reports/paper/renglones.h"

#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "reports/query/columnas.h"

namespace {

// Shifts the tax figures, and the underline with them; it also fills the gap after the text title
// in CabeceraDetalle.
const QString sangria(21, u' ');

QString de(TextId texto) { return LeerTextoIdioma(texto); }
QString dato(TextId rotulo, const QString& valor) { return de(rotulo) + u" : " + valor; }

// A value that is too long is kept whole and followed by one space, so it pushes the rest to the
// right but does not run into it: at width 4, "12345" becomes "12345 ". One that fits exactly gets
// no space.
QString columna(const QString& valor, int ancho) {
    return valor.size() > ancho ? QString(valor + u' ') : valor.leftJustified(ancho);
}

// The widths 5, 12 and 20 add up to 37, the length of the line in SubrayadoIva.
QString cifrasIva(const TramoIva& tramo) {
    return masked(tramo.por, QLatin1String("00.00")) + AlinearDerecha(tramo.base, 12) +
           AlinearDerecha(tramo.imp, 20);
}

}  // namespace

QString AlinearDerecha(double valor, int ancho) {
    // The last argument cuts a value that is too wide, so that the columns after it stay in place:
    // at width 8, 1234567.89 keeps only its first eight characters.
    return withDecimals(valor, 2).rightJustified(ancho, u' ', true);
}

// The carriage returns go first, so that names with either kind of line ending split alike. An
// empty name still gives one empty line.
QStringList RenglonesEmpresa(const QString& nombre) { return QString(nombre).remove(u'\r').split(u'\n'); }

QString RenglonPeriodo(TextId desde, QDate primero, TextId hasta, QDate ultimo) {
    constexpr QStringView forma = u"dd/MM/yyyy";
    return u' ' + de(desde) + u':' + primero.toString(forma) + u' ' + de(hasta) + u':' +
           ultimo.toString(forma);
}

QStringList RenglonesFiltro(const FiltroTiquets& filtro) {
    QStringList renglones;
    for (const auto& [rotulo, valor] : {std::pair{Txt::Seccion, filtro.seccion},
                                        {Txt::Balanza, filtro.balanza},
                                        {Txt::Cliente, filtro.cliente},
                                        {Txt::Vendedor, filtro.vendedor}})
        if (valor) renglones += dato(rotulo, valor->text());
    // The type is an index into TiposFiltro(), and 0 means no filter. It must lie within that
    // list.
    if (filtro.tipo != 0) renglones += dato(Txt::Tipo, TiposFiltro()[size_t(filtro.tipo)].rotulo.text());
    return renglones;
}

QString RenglonGuiones() { return u' ' + QString(107, u'-'); }

ResumenIva ResumirIva(const std::vector<TramoIva>& totales) {
    ResumenIva resumen;
    const bool sobreBase = hasMarker("sobrebase");
    if (sobreBase) resumen.nota = "Impuesto calculado respecto a total de cada base.";
    // A copy, so that the tax can be worked out again without touching the caller's totals.
    for (TramoIva tramo : totales) {
        // A rate of 21 on a base of 50.10 gives 10.521, which is rounded to 10.52.
        if (sobreBase) tramo.imp = roundHalfEven(tramo.por * tramo.base / 100, 2);
        // A rate of zero gets a line only if its base does not round to zero. The sums below take
        // in every entry, with a line or without.
        if (tramo.por != 0 || roundHalfEven(tramo.base) != 0) resumen.tramos.push_back(tramo);
        resumen.base += tramo.base;
        resumen.cuota += tramo.imp;
    }
    return resumen;
}

QStringList CabeceraIva() { return {de(Txt::CabeceraIvaSangrada), SubrayadoIva()}; }
QString RenglonTramo(const TramoIva& tramo) { return sangria + cifrasIva(tramo); }
QString SubrayadoIva() { return sangria + QString(37, u'_'); }

QStringList TablaIva(const ResumenIva& resumen) {
    QStringList renglones;
    if (!resumen.nota.isEmpty()) renglones += resumen.nota;
    if (!resumen.tramos.empty()) renglones += CabeceraIva();
    for (const TramoIva& tramo : resumen.tramos) renglones += RenglonTramo(tramo);
    // The underline comes even when there is no line above it.
    return renglones << SubrayadoIva();
}

// The sum of base and tax uses the width of the base, so it stands right under it.
QStringList TotalesIva(const ResumenIva& resumen, int anchoBase, int anchoCuota) {
    return {de(Txt::TotalesBaseYCuota) + AlinearDerecha(resumen.base, anchoBase) +
                AlinearDerecha(resumen.cuota, anchoCuota),
            de(Txt::TotalBaseMasCuota) + AlinearDerecha(resumen.base + resumen.cuota, anchoBase)};
}

QString RenglonFactura(const Tiquet& t) { return u' ' + dato(Txt::Factura, t.factura); }

QString RotuloCliente(const Tiquet& t) {
    return u' ' + de(Txt::Cliente) + u": " + masked(leadingNumber(t.codcli), QLatin1String("000000"));
}

// Without the amount the line still ends in its last '#'.
QString RenglonTiquet(const Tiquet& t, bool conImporte) {
    return u' ' + dato(Txt::Tiquet, TextoNumero(t)) + u'#' + dato(Txt::Fecha, t.fecha) + u' ' + t.hora +
           u'#' + dato(Txt::Tipo, TextoTipo(t)) + u'#' + dato(Txt::ColumnaEstado, TextoEstado(t)) +
           u"#EAN13: " + t.codbar + u'#' +
           (conImporte ? dato(Txt::Importe, regionalText(t.importe)) : QString());
}

QString RenglonLugar(const Tiquet& t) {
    return u' ' + dato(Txt::RotuloMostrador, t.seccion) + u'#' +
           dato(Txt::Balanza, QString::number(t.balanza)) + u'#' + dato(Txt::Vendedor, t.vended) + u'#';
}

QString RenglonPago(const Tiquet& t) {
    return u' ' + dato(Txt::ColumnaLineas, t.numlin) + u'#' + dato(Txt::LineasCanceladas, t.lincan) + u'#' +
           dato(Txt::FormaPago, TextoPago(t)) + u'#' + dato(Txt::Entregado, regionalText(t.entregado)) +
           u'#' + dato(Txt::Cambio, regionalText(t.cambio));
}

QString RenglonDescuento(const Tiquet& t) { return u' ' + dato(Txt::Descuento, regionalText(t.descuento)); }

// The gaps between the titles are fixed and meant for the columns of RenglonDetalle; change both
// together.
QString CabeceraDetalle() {
    return u" Nº  " + de(Txt::Cancelado) + u' ' + de(Txt::Codigo) + u"   " + de(Txt::Plu) + u"  " +
           de(Txt::Texto) + sangria + de(Txt::Precio) + u"  " + de(Txt::Peso) + u"     " + de(Txt::Unidades) +
           u"    " + de(Txt::RotuloTotal) + u"    " + de(Txt::RotuloIva);
}

QString RenglonDetalle(const LineaTiquet& l) {
    // The text is cut to 25 characters in a column of 26, so at least one space always follows it.
    return u' ' + columna(l.numlin, 4) + TextoCancelada(l) + u"        " + columna(l.code, 9) +
           columna(l.plu, 5) + columna(l.item.left(25), 26) + columna(regionalText(l.price), 8) +
           columna(regionalText(l.weight), 9) + columna(regionalText(l.units), 12) +
           columna(regionalText(l.amount), 9) + QString::number(l.iva) + u" (" +
           withDecimals(l.porcentaje, 2) + u" %)";
}

QStringList RenglonesIva(const Tiquet& t) {
    QStringList renglones;
    for (const TramoIva& tramo : t.iva) {
        if (tramo.por == 0) continue;
        // The title is added by the first rate that is not zero, so a ticket without one gives an
        // empty list. The listing counts these lines, title included, to decide its page breaks.
        if (renglones.isEmpty()) renglones += de(Txt::CabeceraIva);
        renglones += u' ' + cifrasIva(tramo);
    }
    return renglones;
}
