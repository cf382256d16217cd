#pragma once
#include <array>

#include "scale/collect/tique.h"

// The tables of totals. Each adds up the sales of a day by another key. A ticket line has classes (sold or
// cancelled, by weight or by unit ...), and each sum names the classes that it counts.
namespace totales {

enum Clase {
    Venta = 1,
    Devolucion = 2,
    Cancelada = 4,
    Vendida = Venta | Devolucion,
    Todas = Vendida | Cancelada,
    ConCodigo = 8,
    SinCodigo = 16,
    PorUnidad = 32,
    Pesada = 64,
};

enum Medida { Tiques, Lineas, Peso, Unidades, Importe, ImporteSinSigno };

struct Suma {
    const char* columna;
    Medida medida;
    int clases = 0;

    bool cuenta(int linea) const {
        const int clase = clases & Todas, forma = clases & ~Todas;
        return (clase & linea) && (!forma || (forma & linea));
    }
};

// A line, or a whole ticket without one, and where it counts.
struct Apunte {
    const RegTique& tique;
    const RegLineaTique& linea;
    int mostrador = 0;    // of the ticket
    int delArticulo = 0;  // the counter to which its PLU, family and sub-family belong
    int subfamilia = 0, familia = 0;
    bool conArticulo = false;
};

using ClaveTotales = std::array<int, 4>;  // within a day

struct TablaTotales {
    const char* nombre;
    const char* clave;  // SQL: takes the day, then the numbers of the key
    ClaveTotales (*valoresClave)(const Apunte&);
    Columns (*filaNueva)(const Database&, const Apunte&);  // without the sums
    int lineas;                                            // the classes that reach it
    bool porTique;                                         // one row takes the whole ticket
    std::vector<Suma> sumas;
};

const std::vector<TablaTotales>& tablas();

// The end of a query for the article of a code, the live one first. With a limit SQLite would sort by a table
// of its own, which takes longer to make than the rest.
inline const QString articuloDe = " from articulo where codigo=? order by borrado desc,rowid";

}  // namespace totales
