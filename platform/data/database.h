#pragma once
#include <QStringList>
#include <memory>

#include "platform/data/error.h"
#include "platform/data/recordset.h"
#include "platform/data/schema.h"
#include "platform/data/value.h"

class Connection;

// An open database file. However often a process opens a file, it has only one SQLite handle for it: a
// service may open the file that its caller has open. Copies of this object share the file, and the last one
// closes it.
//
// SQL is SQLite's, with bound values: `borrado=0`, `[index]`, texts in single quotes. There are two more
// functions: val(x), cdate(x).
class Database {
  public:
    Database() = default;
    // Tries once. Error 3045 when another program has the file for itself.
    static Database open(const QString& path, bool readOnly = false);
    // Fails when the file exists. To build a whole new file use buildDatabase() (filecare.h).
    static Database create(const QString& path);

    bool isOpen() const { return connection != nullptr; }
    void close() { connection.reset(); }
    QString path() const;

    Recordset query(const QString& sql, const Values& values = {}) const;
    // First column of the first row; null without a row.
    Value value(const QString& sql, const Values& values = {}) const;
    // Runs a statement and gives the number of rows that it has changed.
    int execute(const QString& sql, const Values& values = {}) const;

    QStringList tables() const;  // in the order of their creation, without the engine's own
    bool hasTable(const QString& name) const;
    bool hasColumn(const QString& table, const QString& column) const;
    QList<Column> columns(const QString& table) const;
    void createTable(const QString& name, const QList<Column>& columns) const;
    void dropTable(const QString& name) const;
    void addColumn(const QString& table, const Column& column) const;
    void setAllowEmpty(const QString& table, const QString& column, bool allow) const;
    void createIndex(const QString& table, const QStringList& columns) const;  // if there is none yet

    // How long a write waits while another program writes (25 s unless set); after that it is error 3260.
    void setWait(int milliseconds) const;

  private:
    friend class AttachedFile;
    friend class Recordset;
    friend class Scan;
    friend class Schema;
    friend class Transaction;
    Connection& used() const;
    std::shared_ptr<Connection> connection;
    bool readOnly = false;
};

// Changes that belong together. Inside another transaction on the same file it joins that one: only the
// outermost commits. Without commit(), everything since the beginning is undone.
class Transaction {
  public:
    explicit Transaction(const Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void commit();

  private:
    std::shared_ptr<Connection> connection;
    bool open = true;
};

bool anyTransactionOpen();
