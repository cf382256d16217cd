#pragma once
#include <QDate>

// The files for the Olmera chain. Neither export changes the shop.

// One day's sales (none given: today's), from the shop or else from its month's archive, into
// "c:\2024\05\17\T3". False: the log tells why; the user has been told too, unless only the chain's own
// `fichero.dbf` or `fich.mdb` has failed.
bool ExportarVentasOlmera(QDate dia = {});

// `fart-flp.dat` beside the program: the articles that are deleted or wait to be sent. It throws.
void ExportarArticulosOlmera();
