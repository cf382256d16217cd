#pragma once
#include <functional>

#include "platform/data/database.h"

// Rows deleted in the shop leave the scale first and then the shop, group by group. An interrupted group is
// taken up again by the next send.
struct Bajas {
    const char* tabla;
    const char* orden;  // column
    // In the shop: what lives on and would leave the scale with the row is to be sent again.
    std::function<void(Recordset& fila)> antes;
    std::function<void(Recordset& fila)> enBalanza;
    std::function<void(Recordset& fila)> enTienda;  // what goes with the row
};
void quitarBajas(const Database& tienda, const Bajas& bajas);
