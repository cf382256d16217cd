#pragma once
#include "scale/send/departamentos.h"

// The sellers' keys on the scale: counter, department and number, by the code of the seller.
using Teclas = QMultiHash<qint64, Values>;

// Which keys each seller is to have, if the scale has these.
//
// A seller has her key on each counter that sells her department, and stays where she has one. Of two with
// the same key on a counter the one who got it last has it; one whom a take-over or the office's file put on
// another counter gives way, and so does a hidden one.
Teclas RepartirTeclas(const Database& tienda, const Teclas& hay, const DeDepartamentos& mostradores,
                      bool soloCambios);
