#pragma once
#include "database/articles/regarticulo.h"
#include "platform/data/database.h"

// Price bands: an article that uses them has one live row of `tramos`. When it no longer does, its row is
// freed: the values stay there, and another article can take the row over.

Recordset TramosVivos(const Database& shop, int codigo);
// The article's own row, else a freed one, else a new one: live, marked to be sent and open for writing.
Recordset TomarFilaTramos(const Database& shop, int codigo, bool takesFreed);
void LiberarTramos(Recordset& bands);

// How a way of storing articles tells that a band value was given, and what it stores for an absent band.
struct ReglaTramos {
    bool (*given)(double value);
    double absent;
    bool takesFreed;
};

// The first band has limit and price, the second both or neither.
bool tramosCompletos(const RegArticulo& articulo);

// Both belong between edit or addNew and update of the article's row.
void anadirTramos(const Database& shop, Recordset& article, const RegArticulo& articulo, bool used,
                  const ReglaTramos& rule);
// True: the bands have changed, and the article is marked to be sent.
bool cambiarTramos(const Database& shop, Recordset& article, const RegArticulo& articulo, bool used,
                   const ReglaTramos& rule);
