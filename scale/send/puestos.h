#pragma once
#include "platform/data/database.h"

// Counter, department and number of the keys that each seller has on the scale. Read before the first one is
// sent, because two may exchange theirs.
using Teclas = QHash<qint64, QList<Values>>;

// On which counters a seller has his key: on the one that a scale or an import has given him; one who was
// entered here on each that sells articles of his department. Where nobody would stand by that, all go whose
// department is sold there.
class Puestos {
  public:
    Puestos(const Database& tienda, const Teclas& teclas, bool soloCambios);

    QList<int> dados(Recordset& vendedor) const;

    // The further ones. They take no key from anybody whom the shop leaves as he is.
    QList<int> demas(Recordset& vendedor) const;

  private:
    const QMap<int, QList<int>> venden;
    const QList<int> mostradores;
    QList<int> atendidos;
    QHash<QString, qint64> ocupadas;
};
