#pragma once
#include <optional>

#include "platform/data/database.h"

// The counter of the scale that has this number in a table of it: `suyo` if that one has it, else the first.
std::optional<int> MostradorCon(const char* tabla, const char* clave, const Value& numero,
                                const Value& suyo = {});

// The counter of the scale that a department belongs to: the one that has it, as long as that sells its own
// articles or waits for them, or no other counter needs it. A new counter that sells more of them needs it
// more, if nobody loses a seller's key by that.
std::optional<int> MostradorDeDepartamento(const Database& tienda, const Value& departamento);
