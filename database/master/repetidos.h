#pragma once
#include <QMap>
#include <QStringList>

#include "platform/data/database.h"

// For whatever brings many articles and sellers, which may exchange their numbers before its end. Tells what
// has come to be shared since this was made: a PLU on a section of the scales, where either article may be
// sold for the other, or a key in a department, where one seller can't sell.
class Repetidos {
  public:
    explicit Repetidos(const Database& tienda) : antes(leer(tienda)) {}
    QStringList nuevos(const Database& tienda) const;

  private:
    using Compartidos = QMap<QString, QStringList>;  // codes of those who share it
    static Compartidos leer(const Database& tienda);

    const Compartidos antes;
};
