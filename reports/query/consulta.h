#pragma once
#include "reports/query/filtro.h"
#include "reports/query/totales.h"

// Each is the number, from 1, of the list's column that sorts so. Any other number is PorDiaYFactura.
enum OrdenTiquets {
    PorDiaYFactura = 0,
    PorDia = 1,
    PorHora = 2,
    PorNumero = 3,
    PorSeccion = 4,
    PorBalanza = 5,
    PorVendedor = 6,
    PorCodigoBarras = 11,  // those without one come last
    PorFactura = 18,
};

struct ListaTiquets {
    FiltroTiquets filtro;
    Tiquets tiquets;
    TotalesTiquets totales;
};

// Of BaseConsultada(). Tickets that sort alike stay in the order of entry. Events run meanwhile.
ListaTiquets ConsultarTiquets(const FiltroTiquets& filtro, int orden = PorDiaYFactura);
