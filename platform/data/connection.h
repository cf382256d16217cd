#pragma once
// For platform/ only: the one SQLite handle that a process has on a file.
#include <sqlite3.h>

#include <QElapsedTimer>
#include <QHash>
#include <QList>
#include <QString>
#include <QStringList>
#include <memory>
#include <vector>

#include "platform/data/error.h"
#include "platform/data/fileclaim.h"
#include "platform/data/schema.h"
#include "platform/data/value.h"

class Connection;

// A prepared statement. At the end of its scope it is reset and given back, so that none stays open between
// calls.
class Statement {
  public:
    Statement(Connection& connection, const QString& sql, const Values& values = {});
    ~Statement();
    Statement(const Statement&) = delete;

    void bind(int index, const Value& value);  // from 1
    bool step();                               // True: there is a row
    void run() {
        while (step()) {
        }
    }
    int columnCount() const { return sqlite3_column_count(handle); }
    QString columnName(int column) const;
    Value value(int column) const;
    sqlite3_stmt* raw() const { return handle; }
    bool writes() const { return !sqlite3_stmt_readonly(handle); }

  private:
    Connection& connection;
    QString sql;
    sqlite3_stmt* handle = nullptr;
};

struct TableShape {
    QString name;  // as it was created
    QList<Column> columns;
    QHash<QString, int> byName;  // lower case
};

// The columns of a query's result.
struct ResultColumns {
    QStringList names;
    QHash<QString, int> byName;  // lower case
    QList<Column> types;         // of a table's own rows
    QStringList quoted;          // their names for SQL

    void add(const Statement& statement);
};

class Connection : public std::enable_shared_from_this<Connection> {
  public:
    static std::shared_ptr<Connection> of(const QString& path);  // opens or joins
    static void refuseWhenOpenHere(const QString& path);         // or attached: 3045
    explicit Connection(const QString& path);
    ~Connection();
    Connection(const Connection&) = delete;

    QString attach(const QString& file, bool readOnly);  // gives its schema name
    void detach(const QString& schema);

    void beginLevel();
    void endLevel(bool commit);
    void refuseWhenRolledBack() const;  // inside a transaction

    std::shared_ptr<const TableShape> shape(const QString& table);
    // The columns of a query for rows of this table. They are kept, because services open the same queries
    // thousands of times.
    const ResultColumns& columnsOf(const QString& sql, const TableShape& table);

    [[noreturn]] void fail(int code) const;

    const QString path;
    sqlite3* handle = nullptr;
    int waitMilliseconds = 0;
    QElapsedTimer waiting;  // how long it has waited for another program
    int levels = 0;         // open transactions inside each other

  private:
    friend class Statement;
    sqlite3_stmt* take(const QString& sql);
    void giveBack(const QString& sql, sqlite3_stmt* statement);
    void close();

    std::unique_ptr<FileClaim> claim;
    QHash<QString, std::shared_ptr<FileClaim>> attached;
    QHash<QString, sqlite3_stmt*> idle;  // null while it is in use
    QHash<QString, std::shared_ptr<const TableShape>> shapes;
    QHash<QString, ResultColumns> results;
    int shapesVersion = -1;
};

// The columns of a table of the main or an attached file; none when there is no such table.
TableShape readShape(Connection& connection, const QString& schema, const QString& table);

// Collation and SQL functions that every handle gets.
void installFunctions(sqlite3* handle);
