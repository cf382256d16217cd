#pragma once
#include "platform/data/database.h"

struct ValorColumna {
    const char* nombre;
    Value valor;
};

// Adds a row to a table of the shop. A text too long for its column is cut and a number too large for it
// becomes 0: no ticket may be refused for its size.
void AnadirFila(const Database& tienda, const char* tabla, const QList<ValorColumna>& columnas);

// The largest number that a column takes.
double MayorNumero(const char* tabla, const char* columna);
