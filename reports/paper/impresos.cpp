/*
 * Prints the tax summary and the ticket listing on a LinePrinter. Both begin with a page heading
 * and the summary; the listing then passes each ticket with its lines to one Listado, which
 * decides where pages break and prints the closing lines. The printer's font is state that all
 * these functions share and change, so each sets the size it needs before it prints. The entry
 * points call end() last, and an exception on the way skips it.
 */
#include "reports/paper/impresos.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "reports/query/lineas.h"

namespace {

void ImprimirResumenIva(LinePrinter& papel, const ListaTiquets& lista, bool SoloResumen) {
    const TotalesTiquets& totales = lista.totales;
    const QString cuantos = QString::number(lista.tiquets.size());
    const ResumenIva resumen = ResumirIva(totales.TotIva);
    papel.font.size = 12;
    ImprimirRenglones(
        papel, QStringList{"", RenglonPeriodo(Txt::DesdeFecha, totales.FechaPrimera, Txt::HastaFecha,
                                              totales.FechaUltima)}
                   << RenglonesFiltro(lista.filtro) << ""
                   << LeerTextoIdioma(SoloResumen ? Txt::ResumenImpuestos : Txt::ResumenImpuestosYTiquets)
                   << "" << LeerTextoIdioma(Txt::Tiquets) + ": " + cuantos << "");
    ImprimirRenglones(papel, TablaIva(resumen));
    // Without tax lines the totals give way to blank ones.
    ImprimirTotalesIva(papel, resumen, !resumen.tramos.empty());
    if (!SoloResumen) papel.line((Txt::ListadoTiquets + Txt::NumeroDeTiquets + cuantos + ")").text());
}

// Pages break before a ticket: by a count of its lines, and sooner where the sheet is full all the same.
class Listado {
  public:
    explicit Listado(LinePrinter& papel) : papel(papel) {}

    void imprimir(const Tiquet& tiquet, const LineasTiquet& lineas) {
        const QStringList iva = RenglonesIva(tiquet);
        const int deIva = int(iva.size()), deDetalle = int(lineas.size());
        // Adds what this ticket will take: one with 5 detail lines and 2 tax lines counts 8 + 5 +
        // 2 = 15, so after the summary the count goes from 18 to 33.
        contadas += fijas + (tiquet.marcado ? 0 : deDetalle) + deIva;
        // Set before linesLeft() is asked, so that the answer is for lines of the size about to be
        // printed.
        papel.font.size = 8;
        if (contadas > porPagina ||
            papel.linesLeft() < (tiquet.marcado ? fijas : fijas + deDetalle + deIva)) {
            ImprimirCabeceraPagina(papel);
            // The count starts anew with the page heading and this ticket: 2 + 8 + 5 + 2 = 17 for
            // the one above.
            contadas = deCabecera + fijas + deDetalle + deIva;
            // The page heading has left the font at 14.
            papel.font.size = 8;
        }
        negrita({separador(tiquet) + " N.Item:" + QString::number(++numero), RenglonFactura(tiquet),
                 RotuloCliente(tiquet) + LeerTextoIdioma(Txt::NombreEnFactura) +
                     tiquet.nombreCliente.left(30) + LeerTextoIdioma(Txt::NifEnFactura) +
                     tiquet.nifCliente.left(20),
                 RenglonTiquet(tiquet, !tiquet.marcado)});
        // The blank keeps a marked ticket's line where the payment would stand.
        ImprimirRenglones(papel, {RenglonLugar(tiquet), tiquet.marcado ? " " : RenglonPago(tiquet),
                                  RenglonDescuento(tiquet)});
        if (tiquet.marcado) return;
        negrita({CabeceraDetalle()});
        papel.font.italic = true;
        for (const LineaTiquet& linea : lineas) papel.line(RenglonDetalle(linea));
        papel.font.italic = false;
        negrita(iva);
    }

    void cerrar() {
        // Keeps the three closing lines together on one page. The page number is read only after
        // this possible break, so it is that of the last page.
        if (contadas + deCierre > porPagina || papel.linesLeft() < deCierre) ImprimirCabeceraPagina(papel);
        ImprimirRenglones(papel,
                          {RenglonGuiones(), LeerTextoIdioma(Txt::FinListado) + QString::number(papel.page()),
                           RenglonGuiones()});
    }

  private:
    // The 8 in fijas are four bold lines, three plain ones and the heading of the detail. Whoever
    // adds a line to imprimir() or cerrar() must change fijas or deCierre too, or pages break in
    // the wrong place.
    static constexpr int porPagina = 85, deCabecera = 2, deResumen = 16, fijas = 8, deCierre = 3;

    static QString separador(const Tiquet& tiquet) {
        if (!tiquet.marcado) return ' ' + QString(87, u'-');
        return ' ' + QString(28, u'-') + LeerTextoIdioma(Txt::Cancelado) + "  " + QString(32, u'-');
    }

    void negrita(const QStringList& renglones) {
        papel.font.bold = true;
        ImprimirRenglones(papel, renglones);
        papel.font.bold = false;
    }

    // Only a reference: the printer must outlive the Listado.
    LinePrinter& papel;
    // The first page already holds its heading and the tax summary when the first ticket comes: 2
    // + 16 = 18.
    int contadas = deCabecera + deResumen;
    int numero = 0;
};

}  // namespace

void ImprimirRenglones(LinePrinter& papel, const QStringList& renglones) {
    for (const QString& renglon : renglones) papel.line(renglon);
}

void ImprimirCabeceraPagina(LinePrinter& papel) {
    papel.newPage();
    // Replaces the whole font, so nothing that was set before, such as italics, reaches the
    // heading. It leaves size 14 without bold, and callers choose their own size afterwards.
    papel.font = {.face = Typeface::CourierNew, .size = 14, .bold = true, .underline = true};
    for (const QString& renglon : RenglonesEmpresa(Parametros.NombreEmpresa.left(80)))
        papel.line(' ' + renglon + ' ');
    papel.font.underline = false;
    papel.line(u" (pag. %1 )"_qs.arg(papel.page()));
    papel.font.bold = false;
}

QStringList ImprimirTotalesIva(LinePrinter& papel, const ResumenIva& resumen, bool hayTramos) {
    const QStringList totales = hayTramos ? TotalesIva(resumen, 11, 17) : QStringList();
    papel.font.size = 14;
    // Two blank lines stand in for the two totals, so what follows keeps its place on the page.
    // The caller then gets an empty list.
    ImprimirRenglones(papel, hayTramos ? totales : QStringList{"", ""});
    papel.font.size = 12;
    papel.line();
    return totales;
}

void ImprimirResumenImpuestos(const ListaTiquets& lista, const PrinterChoice& impresora) {
    LinePrinter papel(impresora, LeerTextoIdioma(Txt::ResumenImpuestos));
    ImprimirCabeceraPagina(papel);
    ImprimirResumenIva(papel, lista, true);
    papel.end();
}

void ImprimirListadoTiquets(const ListaTiquets& lista, const PrinterChoice& impresora) {
    LinePrinter papel(impresora, LeerTextoIdioma(Txt::ListadoTiquets));
    ImprimirCabeceraPagina(papel);
    ImprimirResumenIva(papel, lista, false);
    Listado listado(papel);
    // Bound by pointer, so that all tickets go through the same object and its counts carry on
    // from one to the next until cerrar() uses them.
    RecorrerConLineas(lista.tiquets, std::bind_front(&Listado::imprimir, &listado));
    listado.cerrar();
    papel.end();
}
