#pragma once
#include <functional>
#include <optional>

#include "database/archive/tablas.h"

// Prints the VAT that the scale itself has recorded, and leaves a copy in `bal.iva`. `elegir` gets the days
// that the scale has totals of and answers with those wanted, or nothing. A statement that fails is thrown.
void ResumenImpuestosBalanza(const std::function<std::optional<Periodo>(const Periodo& disponible)>& elegir);
