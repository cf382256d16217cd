#pragma once
#include <map>

#include "reports/query/tiquet.h"

// What the listed tickets add up to. Marked ones count for nothing but the dates.
struct TotalesTiquets {
    using PorPago = std::array<double, 3>;  // cash, card, cheque

    PorPago TotPago = {};
    std::map<int, PorPago> TotVendedorPago;  // sellers 0 to 600
    TramosIva TotIva;                        // each keeps the first rate that it meets
    QDate FechaPrimera{2099, 1, 1}, FechaUltima{1961, 1, 1};
};

TotalesTiquets SumarTiquets(const Tiquets& tiquets);
