#pragma once
#include <functional>

#include "platform/data/database.h"

// Rows that were deleted in the shop are removed from the scale first and then from the shop, in groups. The
// next send goes on with a group that was interrupted.
struct Bajas {
    const char* tabla;
    const char* orden;  // column
    // In the shop: what lives on and would leave the scale with the row is to be sent again.
    std::function<void(Recordset& fila)> antes;
    std::function<void(Recordset& fila)> enBalanza;
    std::function<void(Recordset& fila)> enTienda;  // what goes with the row
};
void quitarBajas(const Database& tienda, const Bajas& bajas);
