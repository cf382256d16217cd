#pragma once
#include <QElapsedTimer>
#include <QSet>

#include "scale/collect/tique.h"

// The scale writes a ticket row by row, without a transaction: the last lines or the payments of one that
// doesn't add up may still be to come. Only this computer's own time tells whether they are: scales' clocks
// are wrong.

// One look at all tickets of the connected scale. What it finds is kept for the next looks of this program.
class TiquesEnCurso {
  public:
    // False: it adds up, or has looked the same for `EsperaTique`, or its date is wrong, which no waiting
    // mends. `leido` was started before it was read.
    bool incluye(const RegTique& tique, const QElapsedTimer& leido);

    // After the last ticket: forgets those that are gone, and gives how many are still being written.
    int terminar();

  private:
    QSet<qint64> vistos;
    int esperan = 0;
};
