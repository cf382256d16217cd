#pragma once
#include "platform/data/database.h"

// One of the files that a handle reaches, for statements that name tables of two.
class Schema {
  public:
    Schema(const Database& database, const QString& name) : database(database), name(name) {}

    QString table(const QString& table) const;          // for SQL: main.[tickets]
    QList<Column> columns(const QString& table) const;  // 3078 when this file has no such table

    const Database database;
    const QString name;
};

// A second file on the handle of an open one, for as long as this lives. A Transaction on the host then
// covers both: after any crash both are changed or neither. Attach before it begins. A table's bare name is
// looked for in the host first.
//
// A file is in a process once. One that is open here is refused with 3045: make that one the host. While it
// is attached, Database::open() and all of filecare.h refuse it in the same way. Other programs see it as
// open.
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
