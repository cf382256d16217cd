#pragma once
#include <QString>

class ListaTotales;
struct PrinterChoice;

// The N.G.T. list numbers each day's amount of each counter. Its first number is kept in the file `ngtord`;
// only the user changes it.

// At the start: reads the file or makes it. A failure is logged and leaves the number at 1.
void IniciarNumeroNgt();
bool LeerNumeroNgt();  // False: there is no file, and the number is 1
void GuardarNumeroNgt(int numero, int cifras);

void ImprimirListadoNgt(ListaTotales& lista, const PrinterChoice& impresora);
