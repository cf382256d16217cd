#pragma once
#include "platform/data/database.h"

// Counter, department and number of the keys that each seller has on the scale. Read before the first one is
// sent, because two may exchange theirs.
using Teclas = QHash<qint64, QList<Values>>;

// On which counters a seller has his key: on each that sells articles of his department, and on the one that
// a scale or an import has given him.
class Puestos {
  public:
    Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios);

    QList<int> de(Recordset& vendedor) const;  // the given one first

    // False: his key belongs to a colleague there. That is who was given the counter, or else who has it now.
    bool libre(Recordset& vendedor, int mostrador) const;

    void ocupar(const Values& tecla, qint64 vendedor);

  private:
    const QMap<int, QList<int>> venden;
    const QList<int> mostradores;
    QHash<QString, std::pair<int, qint64>> ocupadas;  // by key the best claim, and whose it is
};
