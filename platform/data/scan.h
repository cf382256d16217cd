#pragma once
#include <QByteArray>
#include <QStringList>
#include <cstdio>
#include <iterator>
#include <memory>

#include "platform/data/database.h"

// A large result, read once from the first row to the last. Columns are known by their place, from 0:
//
//   for (const Values& row : Scan(db, "select codigo, importe from ltickets")) sum += row[1].number();
//
// SQLite locks a file against all writers while somebody reads from a statement. So the whole result is read
// when this object is made, and put aside, into a temporary file if there are many rows. The loop may then
// pump events, wait or write, and all its rows are still those of one moment. The memory needed doesn't grow
// with the number of rows, unless SQLite has to sort them: order by a column with an index.
class Scan {
  public:
    Scan(const Database& database, const QString& sql, const Values& values = {});

    qint64 count() const { return rows; }
    const QStringList& columnNames() const { return names; }

    struct Walk {
        Scan& scan;
        bool onRow;
        const Values& operator*() const { return scan.row; }
        void operator++() { onRow = scan.next(); }
        bool operator==(std::default_sentinel_t) const { return !onRow; }
    };
    Walk begin() { return {*this, next()}; }
    std::default_sentinel_t end() const { return {}; }

  private:
    void putAside();
    bool takeBack();
    bool next();

    QStringList names;
    qint64 rows = 0;
    Values row;
    QByteArray block;  // whole rows
    qsizetype at = 0;
    std::unique_ptr<FILE, int (*)(FILE*)> file{nullptr, fclose};  // blocks of rows, each after its size
};
