#pragma once
#include "database/articles/articulos.h"
#include "platform/data/database.h"

// What an article's storing leaves for the reports, while the setting LogArticulos is on.

// A row in `log` for a new price. `section`: the counter's number on the scales.
void anotarPrecio(const Database& shop, const RegArticulo& articulo, int section, const QString& comment);

// A row in `rechazos` with the reason, unless the result means that the article was accepted.
void anotarRechazo(const Database& shop, const RegArticulo& articulo, ResultadoArticulo result);

// An import has this article once more, with a price or a new refusal: those from before are out of date.
void QuitarRechazos(const Database& shop, int codigo);

// The rows themselves, whatever the setting says.
void AnadirFilaPrecio(const Database& shop, const RegArticulo& articulo, int section, const QString& comment);
void AnadirFilaRechazo(const Database& shop, const RegArticulo& articulo, const Value& comment);
