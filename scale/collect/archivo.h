#pragma once
#include <QDate>
#include <QHash>
#include <functional>

#include "platform/data/database.h"

// The months that the archiver has moved out of the shop, each in a file of its own. They stay open as long
// as this lives, so keep one for a group of tickets and not for longer.
class MesesArchivados {
  public:
    const Database& de(QDate dia);  // not open: the month is not archived

    // False too when the month is not archived. A damaged or empty month keeps its tickets on the scale,
    // and no backup of the shop mends it: the error says that its file has to go.
    bool busca(QDate dia, const std::function<bool(const Database&)>& buscar);

  private:
    QHash<QDate, Database> meses;
};
