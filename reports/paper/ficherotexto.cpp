/*
 * Turns a list of tickets into a plain text report. Small functions each build one part as a list
 * of lines, and GenerarFicheroTexto alone opens the file and writes the parts in their order:
 * heading with the tax table, payments, the customer if the list is for one, then a block for each
 * ticket. RecorrerConLineas hands over each ticket together with its lines. The file is committed
 * as the last step, so whatever throws before leaves none.
 */
#include "reports/paper/ficherotexto.h"

#include "core/shop/tienda.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "interchange/templates/nombres.h"
#include "platform/files/filewriter.h"
#include "platform/text/lines.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "reports/paper/renglones.h"
#include "reports/query/lineas.h"

namespace {

// The width is a minimum here: a longer amount pushes the line out and keeps all its digits,
// unlike AlinearDerecha.
QString importe(double valor, int ancho) {
    return regionalText(roundHalfEven(valor, 2)).rightJustified(ancho);
}

QStringList encabezado(const ListaTiquets& lista) {
    const TotalesTiquets& totales = lista.totales;
    const ResumenIva resumen = ResumirIva(totales.TotIva);
    return RenglonesEmpresa(' ' + Parametros.NombreEmpresa)
           << " " << RenglonPeriodo(Txt::Desde, totales.FechaPrimera, Txt::Hasta, totales.FechaUltima) << " "
           << LeerTextoIdioma(Txt::ResumenImpuestosYTiquets) << " " << TablaIva(resumen)
           << TotalesIva(resumen, 16, 20) << RenglonGuiones();
}

QStringList pagos(const TotalesTiquets& totales) {
    QStringList renglones{" Pago total Efectivo: " + importe(totales.TotPago[0], 16),
                          " Pago total Tarjeta : " + importe(totales.TotPago[1], 16),
                          " Pago total Cheque  : " + importe(totales.TotPago[2], 16), RenglonGuiones()};
    for (const auto& [vendedor, pago] : totales.TotVendedorPago) {
        // The comparison is exact and comes before rounding, so a seller is left out only when the
        // sums are truly zero.
        if (pago == TotalesTiquets::PorPago{}) continue;
        renglones += u" Vendedor %1 -> Efectivo:%2 Tarjeta:%3 Cheque:%4"_qs.arg(
            QString::number(vendedor), importe(pago[0], 10), importe(pago[1], 10), importe(pago[2], 10));
    }
    return renglones << RenglonGuiones();
}

// The address is the shop's of today, also for an old month.
QStringList cliente(const Tiquet& tiquet) {
    const QString nif = tiquet.nifCliente.left(20);
    // Of several records with the same code the first is read: those not deleted come before the
    // deleted, and the oldest row comes first.
    Recordset ficha = Tienda().query("select * from cliente where cod_cli=? order by borrado<>0, rowid",
                                     {leadingNumber(tiquet.codcli)});
    // Without a record the ticket's own tax number takes the first place and the other two stay
    // empty, so the joined line still has both its commas.
    const QStringList senas =
        ficha.eof() ? QStringList{nif, "", ""}
                    : QStringList{ficha["data1"].text(), ficha["data4"].text(), ficha["data2"].text()};
    return {RotuloCliente(tiquet) + ' ', ' ' + tiquet.nombreCliente.left(30) + ' ', " NIF: " + nif,
            ' ' + senas.join(u", "), RenglonGuiones()};
}

// The caller passes conCliente as false when the customer already stands once at the head of the
// report.
QStringList bloque(const Tiquet& tiquet, const LineasTiquet& lineas, bool conCliente) {
    QStringList renglones{RenglonGuiones(), RenglonFactura(tiquet)};
    if (conCliente)
        renglones += RotuloCliente(tiquet) + u' ' + LeerTextoIdioma(Txt::NombreEnFactura) + u": " +
                     tiquet.nombreCliente.left(30) + u' ' + LeerTextoIdioma(Txt::NifEnFactura) + u" : " +
                     tiquet.nifCliente.left(20);
    renglones << RenglonTiquet(tiquet, true) << RenglonLugar(tiquet) << RenglonPago(tiquet)
              << RenglonDescuento(tiquet);
    // A marked ticket shows no detail, but its tax lines still follow.
    if (!tiquet.marcado) {
        renglones += CabeceraDetalle();
        for (const LineaTiquet& linea : lineas) renglones += RenglonDetalle(linea);
    }
    return renglones << RenglonesIva(tiquet);
}

}  // namespace

QString GenerarFicheroTexto(const ListaTiquets& lista) {
    const QString ruta = EnCarpetaDeExportacion(
        digits(Estado.NumeroTienda, 3) + QDateTime::currentDateTime().toString(u"ddMMyyHHmmss") + ".txt");
    FileWriter fichero(ruta);
    // A text from the database may hold line breaks; onOneLine keeps each entry to one line of the
    // file.
    const auto escribir = [&](const QStringList& renglones) {
        for (const QString& renglon : renglones) fichero.writeLine(onOneLine(renglon));
    };
    escribir(encabezado(lista));
    escribir(pagos(lista.totales));
    // No customer filter, or one for customer 0, gives no customer block. The test for an empty
    // list protects front() below.
    const bool deUnCliente = lista.filtro.cliente.value_or(0).isTrue() && !lista.tiquets.empty();
    if (deUnCliente) escribir(cliente(*lista.tiquets.front()));
    fichero.writeLine(LeerTextoIdioma(Txt::DetalleTiquets));
    RecorrerConLineas(lista.tiquets, [&](const Tiquet& tiquet, const LineasTiquet& lineas) {
        escribir(bloque(tiquet, lineas, !deUnCliente));
    });
    fichero.commit();
    return ruta;
}
