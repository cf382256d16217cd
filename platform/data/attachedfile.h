#pragma once
#include "platform/data/database.h"

// One of the two files on a connection to which a second one is attached. For SQL that names tables of both.
class Schema {
  public:
    Schema(const Database& database, const QString& name) : database(database), name(name) {}

    QString table(const QString& table) const;          // for SQL: main.[tickets]
    QList<Column> columns(const QString& table) const;  // 3078 when this file has no such table

    const Database database;
    const QString name;
};

// Opens a second file on the connection of an open one, its host, for as long as this object lives. A
// Transaction on the host then covers both files: after any crash both are changed or neither. Attach the
// file before the transaction begins. A table's name alone means the table of the host, if that has one of
// this name.
//
// A process opens each file only once. So a file that is open already is refused with error 3045: use that
// one as the host. While a file is attached, Database::open() and all functions of filecare.h refuse it in
// the same way. Other programs see it as open.
class AttachedFile {
  public:
    AttachedFile(const Database& host, const QString& path, bool readOnly = false);  // never creates it
    ~AttachedFile();
    AttachedFile(const AttachedFile&) = delete;

    Schema host() const { return {attached.database, "main"}; }
    const Schema& file() const { return attached; }

  private:
    const Schema attached;
};
