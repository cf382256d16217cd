#pragma once
#include "scale/collect/textostique.h"

// What this shop file knows of a ticket of the scale.

bool EstaGuardado(const Database& tienda, const RegTique& tique, const TextosTique& textos,
                  MesesArchivados& archivo);

// A receipt is a row of `recibos`. It is written when a ticket is stored, and deleted when the ticket is
// erased on the scale. In between it proves that the ticket was collected, even if somebody has deleted it
// from the shop.
void AnotarRecibo(const Database& tienda, const RegTique& tique);
void QuitarRecibo(const Database& tienda, const RegTique& tique);

enum class Cotejo {
    Igual,     // or with less on the scale, as a broken erase leaves it
    Distinto,  // the scale has something that was not stored
    Falta,
};
// Compares a ticket on the scale with what the shop has stored or, if it was deleted there, with its receipt.
Cotejo CotejarTique(const Database& tienda, const RegTique& tique, MesesArchivados& archivo);
