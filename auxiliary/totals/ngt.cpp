/*
 * Keeps the first N.G.T. number in a file and in `Auxiliar.NumeroNgt`, and prints the numbered
 * list. The number has to be read before a ListaTotales is built, because the list copies it and
 * counts on from there; the print takes its numbers from the list.
 */
#include "auxiliary/totals/ngt.h"

#include "auxiliary/start/estado.h"
#include "auxiliary/totals/consulta.h"
#include "core/handoff/peticion.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/print/lineprinter.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int lineasCabecera = 6, filasPorPagina = 55;
constexpr char titulo[] = "Listado Ordenado. Total Mostradores.";
constexpr QLatin1String mascaraImporte("0000000.00");
// Columns of the N.G.T. list in their order; Numero is the one that ListaTotales counts itself.
enum Columna { Fecha, Seccion, Importe, Numero };

QString ficheroNgt() { return Auxiliar.CarpetaNgt + "ngtord"; }

void ImprimirCabeceraNgt(LinePrinter& papel, const QStringList& cabecera) {
    papel.font = {Typeface::CourierNew, 12, true};
    // Missing lines are printed empty and those behind the sixth are dropped, so the header has
    // the same height on every page.
    for (int i = 0; i < lineasCabecera; ++i) papel.line(cabecera.value(i));
}

}  // namespace

void IniciarNumeroNgt() {
    try {
        if (!LeerNumeroNgt()) GuardarNumeroNgt(1, 4);
    } catch (const FileError& error) {
        writeLog(error.what());
    }
}

bool LeerNumeroNgt() {
    const bool existe = isPlainFile(ficheroNgt());
    Auxiliar.NumeroNgt = existe ? NumeroDe(readTextLines(ficheroNgt()).value(0)) : 1;
    return existe;
}

void GuardarNumeroNgt(int numero, int cifras) {
    // The file comes first: if writing throws, the number in memory stays as it was.
    replaceTextLines(ficheroNgt(), {digits(numero, cifras)});
    Auxiliar.NumeroNgt = numero;
}

void ImprimirListadoNgt(ListaTotales& lista, const PrinterChoice& impresora) {
    const QString propia = Auxiliar.CarpetaNgt + "cabngt.txt";
    const QStringList cabecera = isPlainFile(propia) ? readTextLines(propia) : QStringList{titulo};
    LinePrinter papel(impresora, titulo);
    ImprimirCabeceraNgt(papel, cabecera);
    papel.font = {Typeface::CourierNew, 10};
    papel.line(lista.filtros);
    papel.font.underline = true;
    papel.line(u"--- %1 ---    --- %2 ---   --- %3 ---   --- Nº     G.T ---"_qs.arg(
        LeerTextoIdioma(Txt::Fecha), LeerTextoIdioma(Txt::Seccion), LeerTextoIdioma(Txt::Importe)));
    papel.font = {Typeface::CourierNew, 10, true};

    const auto blancos = [](int cuantos) { return QString(cuantos, u' '); };
    for (int fila = 0; fila < lista.filas(); ++fila) {
        // The amount goes through `celda` because a null reads as 0 there.
        papel.line(u' ' + lista.valor(fila, Fecha).date().toString("dd/MM/yyyy") + blancos(12) +
                   digits(lista.valor(fila, Seccion).whole(), 2) + blancos(13) +
                   masked(TextoADecimal(lista.celda(fila, Importe)), mascaraImporte) + blancos(12) +
                   digits(lista.valor(fila, Numero).whole(), 6));
        // Breaks after rows 55, 110 and so on. With exactly 55 rows the total stands on a second
        // page, beneath the header.
        if ((fila + 1) % filasPorPagina != 0) continue;
        papel.newPage();
        ImprimirCabeceraNgt(papel, cabecera);
    }
    papel.line();
    papel.line(LeerTextoIdioma(Txt::Total) +
               " .....................:" + masked(lista.suma(Importe), mascaraImporte));
    papel.end();
}
