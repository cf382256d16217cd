#pragma once
#include <map>

#include "database/archive/porescribir.h"
#include "scale/collect/tablastotales.h"

// What tickets add to the totals of their days, gathered so that a row is written once for all of them. For
// one transaction; the tickets must live until guardar().
class TotalesPendientes {
  public:
    explicit TotalesPendientes(const Database& tienda);

    double porcentajeIva(int tipo);
    void anadir(const RegTique& tique);  // nothing of it after an error; a cancelled one adds nothing
    void guardar();

  private:
    struct Suplemento {
        totales::Apunte primero;
        std::vector<double> sumas;
        const RegTique* ultimo = nullptr;  // that was counted
    };
    struct Tabla {
        std::vector<Suplemento> filas;  // as they came
        std::map<std::pair<QDate, totales::ClaveTotales>, size_t> lugares;
    };
    // The shop's counter that a ticket's section is. Where several share it, a line counts for its article's.
    int mostradorDe(int seccion, int delArticulo = 0);
    totales::Apunte apunteDe(const RegTique& tique, const RegLineaTique& linea);
    Suplemento& filaDe(size_t tabla, const totales::Apunte& apunte);

    const Database& tienda;
    std::vector<Tabla> pendientes;  // one for each of totales::tablas()
    std::set<DiaVendido> dias;
    QHash<int, double> porcentajes;
    QHash<std::pair<int, int>, int> mostradores;
    QHash<int, Values> articulos;  // counter, sub-family and family; empty: the shop lacks it
};
