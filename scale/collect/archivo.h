#pragma once
#include <QDate>
#include <QHash>

#include "platform/data/database.h"

// The months that the archiver has moved out of the shop, each in a file of its own. They stay open as long
// as this lives, so keep one for a group of tickets and not for longer.
class MesesArchivados {
  public:
    const Database& de(QDate dia);  // not open: the month is not archived

  private:
    QHash<QDate, Database> meses;
};
