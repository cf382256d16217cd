#pragma once
#include "importcontrol/state/state.h"

// What several imports come to, from best to worst. Files that weren't there don't count.
enum class BalanceImport { SinFicheros, Hecho, ConRechazos, Fallido };
BalanceImport BalanceDe(const ResultadoImport& resultado);

struct ResultadoLista {
    ExitoImport Exito = ImportHecha;  // of the last file
    BalanceImport Balance = BalanceImport::SinFicheros;
};

// Imports a list such as "Yfampos.dat\artcon.dat", whose first character isn't ours; without one, that of
// `multiimp.ord`. Estado.ErrorComunicacion stops it.
ResultadoLista RealizarImportacion(const QString& lista);

// Where the chain's link is on, its update files become `bal.dat`; `quien` is for the log. How many lines
// were refused. FileError.
int PrepararBalDat(const QString& quien);

// Where the chain's link is on, a `bal.dat` that this run has taken in becomes `bal.bck`. False: that failed,
// the log says why and the file stays.
bool ApartarBalDat(const ResultadoImport& resultado);
