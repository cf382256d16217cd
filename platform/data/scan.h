#pragma once
#include <QByteArray>
#include <QStringList>
#include <cstdio>
#include <iterator>
#include <memory>

#include "platform/data/database.h"

// A large result, read once from first row to last, columns by their place from 0:
//
//   for (const Values& row : Scan(db, "select codigo, importe from ltickets")) sum += row[1].number();
//
// A statement that is being stepped locks the file against every writer, so none stays open: the opening runs
// it to its end and puts the rows aside, in a nameless temporary file when they are many. The loop may then
// pump events, wait or write, and still sees the rows of one moment. Memory doesn't grow with the rows,
// unless SQLite has to sort them: order by an index.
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
    std::unique_ptr<FILE, int (*)(FILE*)> file{nullptr, fclose};  // blocks, each behind its size
};
