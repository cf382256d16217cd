#pragma once
#include "platform/data/database.h"

// Counter, department and number of the keys that each seller has on the scale. Read before the first one is
// sent, because two may exchange theirs.
using Teclas = QHash<qint64, QList<Values>>;

// A seller's key, and the counters where he has it.
struct Puesto {
    qint64 fila = 0;  // of his rows in the shop the one that counts
    Value dpto, tecla;
    QList<int> mostradores;
};

// A seller has his key on each counter that sells articles of his department, on the one that a scale or an
// import has given him, and where he has one of that department already. Colleagues with the same key share
// these counters, so that each can sell somewhere. Of two on a single counter the one has it who was given
// that counter, or else who was changed last.
QHash<qint64, Puesto> RepartirPuestos(const Database& tienda, const Teclas& teclas);
