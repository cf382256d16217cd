#pragma once
#include <QElapsedTimer>
#include <QSet>

#include "scale/collect/tique.h"

// The scale writes a ticket row by row, without a transaction: the last lines or the payments of one that
// doesn't add up may still be to come. Whether they are is told by this computer's own time, because scales'
// clocks are wrong.

// One look at all tickets of the connected scale. What it finds is kept for the next looks of this program.
class TiquesEnCurso {
  public:
    void leyendo() { leido.start(); }  // call it before each group is read

    // False: it adds up, or it has looked the same for `EsperaTique`.
    bool incluye(const RegTique& tique);

    // After the last ticket: forgets those that are gone, and gives how many are still being written.
    int terminar();

  private:
    QElapsedTimer leido;
    QSet<qint64> vistos;
    int esperan = 0;
};
