#pragma once
#include "platform/data/database.h"

// Counter, department and number of the keys that each seller has on the scale. Read before the first one is
// sent, because two may exchange theirs.
using Teclas = QHash<qint64, QList<Values>>;

// On which counters a seller has his key: on the one that a scale or an import has given him; one who was
// entered here on each that sells articles of his department. To counters that were given to nobody all go
// whose department is sold there.
class Puestos {
  public:
    Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios);

    // The given one first. Whose key is a colleague's there stands wherever his department is sold.
    QList<int> de(Recordset& vendedor) const;

    // False: his key belongs to a colleague there. That is who was given the counter, or else who has it now.
    bool libre(Recordset& vendedor, int mostrador) const;

    void ocupar(const Values& tecla, qint64 vendedor);

  private:
    const QMap<int, QList<int>> venden;
    const QList<int> mostradores;
    QSet<int> atendidos;
    QHash<QString, std::pair<int, qint64>> ocupadas;  // the best claim, and whose it is
};
