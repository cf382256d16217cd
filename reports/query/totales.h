#pragma once
#include <map>

#include "reports/query/tiquet.h"

// VAT added up for a summary, which has a line for each type and rate.
class SumaIva {
  public:
    void anadir(int tipo, const TramoIva& tramo);
    std::vector<TramoIva> tramos() const;

  private:
    struct Tipo {
        double primera = 0;  // the first rate that is met, also where nothing was sold at it
        std::map<double, TramoIva> porTasa;
        TramoIva sinTasa;  // taxed, but stored without a rate
    };
    std::map<int, Tipo> tipos;
};

// What the listed tickets add up to. Marked ones count for nothing but the dates.
struct TotalesTiquets {
    using PorPago = std::array<double, 3>;  // cash, card, cheque

    PorPago TotPago = {};
    std::map<int, PorPago> TotVendedorPago;  // 0: without a seller's number
    std::vector<TramoIva> TotIva;
    QDate FechaPrimera{2099, 1, 1}, FechaUltima{1961, 1, 1};
};

TotalesTiquets SumarTiquets(const Tiquets& tiquets);
