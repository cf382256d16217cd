#pragma once
#include "platform/data/recordset.h"
#include "scale/send/tablabalanza.h"

// The key of the scales' keyboards that an article lies on: the key table takes the place of its family
// there.
struct TeclaBalanza {
    Value tabla, numero;
};

// An article's texts as the scale shows them.
struct TextosArticulo {
    Value nombre, corto;
    Value texto, texto2;  // null: the scale keeps its own
};
QString columnasTextos();  // of the query below
TextosArticulo textosArticulo(Recordset& articulo, bool nombreCorto);

// What the scale shows for the shop's first line, for both, for the further lines, and for a long text.
QString nombreCortoArticulo(const Value& primera);
QString nombreArticulo(const Value& primera, const Value& segunda, bool nombreCorto);
QString textoDeLineas(const Value& lineas);
QString textoLargo(const Value& texto);

// Selects what is sent of the articles: `a` in the condition.
QString consultaArticulos(const QString& condicion);

// What the scale's items are to hold of one article of `consultaArticulos`. With `comoNuevo` nothing stays of
// what the scale had.
struct ArticuloBalanza {
    Recordset& articulo;
    const TeclaBalanza* tecla = nullptr;
    bool nombreCorto = false;  // the name always comes from the first line
    bool comoNuevo = false;
};
FilaEnvio componerArticulo(const ArticuloBalanza& envio, const TablaBalanza& items);
