#pragma once
#include <array>

#include "auxiliary/listings/informe.h"
#include "auxiliary/totals/clases.h"

// The grand totals of one kind in the work table `totales`: what can be chosen, the list and its print. A
// user who is bound to a counter gets nothing of another.

// Makes `totales` anew from the shop's rows. While the result is kept, they stay in memory for lists and
// filters.
Database CargarTotales(TipoTotales tipo);

// What a filter is set to, as lists and sheets show it.
QString TextoFiltro(int lugar, const Value& elegido);

// What a filter can be set to, ascending. With a counter: only what occurs there.
Values ValoresFiltro(const QString& campo, const Value& seccion = {});

struct SeleccionTotales {
    TipoTotales tipo = TipoTotales::Secciones;
    std::array<Value, MaxFiltros> filtros = {};  // null: all
    int ColumnaOrden = 0;                        // of the list
    bool porPeriodo = false;                     // articles: each once, over all days and sale types
};

class ListaTotales {
  public:
    explicit ListaTotales(const SeleccionTotales& seleccion);

    int filas() const { return leidas.count(); }
    Value valor(int fila, int columna);
    QString celda(int fila, int columna);
    double suma(int columna) const { return sumas.value(columna); }

    const QString filtros;  // those that are on

  private:
    const bool porPeriodo;
    const int primerNgt;
    Recordset leidas;
    int filaLeida = 0;
    QHash<int, double> sumas;
};

// The print of the first three kinds. `redYLocal`: all sale types together in place of the chosen one.
Informe ListadoTotales(const SeleccionTotales& seleccion, bool redYLocal);
