#pragma once
#include "scale/collect/textostique.h"

// What this shop file knows of a ticket of the scale.

bool EstaGuardado(const Database& tienda, const RegTique& tique, const TextosTique& textos,
                  MesesArchivados& archivo);

// A receipt is written with a ticket and dropped when the scale is rid of it. In between it tells a ticket
// that somebody has deleted from one that this file has never seen.
void AnotarRecibo(const Database& tienda, const RegTique& tique);
void QuitarRecibo(const Database& tienda, const RegTique& tique);

enum class Cotejo {
    Igual,     // or with less on the scale, as a broken erase leaves it
    Distinto,  // the scale has something that was not stored
    Falta,
};
Cotejo CotejarTique(const Database& tienda, const RegTique& tique, MesesArchivados& archivo);
