#pragma once
#include <QStringList>

#include "platform/text/caption.h"

// The four kinds of grand totals, as the settings of this moment shape them.

enum class TipoTotales { Secciones, Articulos, Vendedores, Ngt };

struct ColumnaTotales {
    QString campo;  // of the work table `totales`; empty: the N.G.T. number
    Caption rotulo;
    int ancho;         // twips, on the screen
    int anchoImpreso;  // units of a listing; 0: it is no column there
    enum Clase { Dato, Texto, Suma } clase = Dato;
};

// The first filters have the same place in every kind.
enum Filtro {
    FiltroModo,
    FiltroDesde,
    FiltroHasta,
    FiltroSeccion,
    FiltroFamilia,
    FiltroCodigo,
    FiltroPlu,
    MaxFiltros = 10  // the window has lists to spare
};

struct FiltroTotales {
    int lugar;
    Caption rotulo;
    const char* Campo;
    const char* comparacion = "=";
};

struct ClaseTotales {
    const char* tabla;  // of the shop
    Caption titulo;
    QList<ColumnaTotales> columnas;
    QList<FiltroTotales> filtros;

    QStringList campos() const;
};

ClaseTotales ClaseDe(TipoTotales tipo);
