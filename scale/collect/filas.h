#pragma once
#include "platform/data/database.h"

constexpr double MayorExacto = 9007199254740992;  // larger whole numbers have gaps

// Adds a row to a table of the shop. A text too long for its column is cut and a number too large for it
// becomes 0: no ticket may be refused for that. The names must be literals.
void AnadirFila(const Database& tienda, const char* tabla, const Columns& columnas);

// The largest number that a column takes.
double MayorNumero(const char* tabla, const char* columna);
