#pragma once
#include "platform/print/lineprinter.h"
#include "reports/paper/renglones.h"
#include "reports/query/consulta.h"

// What is printed of the listed tickets. After a failure, which is thrown, nothing has been printed.
void ImprimirResumenImpuestos(const ListaTiquets& lista, const PrinterChoice& impresora);
void ImprimirListadoTiquets(const ListaTiquets& lista, const PrinterChoice& impresora);

// The pieces of a page that the scale's summary has too.
void ImprimirCabeceraPagina(LinePrinter& papel);  // begins a page
void ImprimirRenglones(LinePrinter& papel, const QStringList& renglones);
QStringList ImprimirTotalesIva(LinePrinter& papel, const ResumenIva& resumen,
                               bool hayTramos);  // and tells them
