#pragma once
#include <QHash>

#include "platform/data/attachedfile.h"

// Rows from one file to another, inside the engine. `from` and `to` are the two sides of an AttachedFile, in
// either order. All tables of a call are one transaction over both files, which joins the caller's.

// Rows of the table of that name in both files. Columns are matched by name; the rows keep their order.
struct TableRows {
    QString table;
    QString where = {};  // SQL over the source's columns; empty: all rows
    Values values = {};

    // What happens to a column that the target lacks.
    enum Lacking { Refuse, Add, Leave } lacking = Refuse;
    bool replace = false;  // the target's table is emptied first
    // A row is not stored again when the target held one before the call that is equal in these columns;
    // "*": in all. A move deletes it from the source all the same.
    QStringList heldBy = {};
    QHash<QString, QString> instead = {};  // SQL for what a column gets in place of the source's value
};

// Both tell for each table how many rows the target got. A condition may look at a table earlier in the list.
QList<int> copyRows(const Schema& from, const Schema& to, const QList<TableRows>& tables);
QList<int> moveRows(const Schema& from, const Schema& to, const QList<TableRows>& tables);

// For each value of `by`, SQL over the source's columns: how many of the rows a move would find, and how many
// of these the target holds, by their `heldBy`.
struct RowGroup {
    QString name;
    qint64 rows, held;
};
QList<RowGroup> groupRows(const Schema& from, const Schema& to, const TableRows& rows, const QString& by);

// Makes `table` anew, with the columns and the rows of a query over either file, in the query's order.
void copyQuery(const QString& sql, const Values& values, const Schema& to, const QString& table);
