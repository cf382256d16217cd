#pragma once
#include <functional>

#include "reports/query/tiquet.h"

// The lines of listed tickets, by their numbers, from BaseConsultada(). Of a cancelled ticket and a valid one
// with the same number, each has its own.

LineasTiquet LeerLineas(const Tiquet& tiquet);

// Reads those of many tickets in one go. Events run meanwhile.
void RecorrerConLineas(const Tiquets& tiquets,
                       const std::function<void(const Tiquet&, const LineasTiquet&)>& visitar);
