#pragma once
#include "platform/data/database.h"

// The layout of the shop database, as data. New files, the upgrade of older ones and the tests' shops are
// made from it, so a new column is one new line here.

struct ShopColumn {
    Column column;
    QString first;  // SQL: what the rows get that are there when the column is added; empty: nothing
    enum Note {
        None,
        EmptySource,   // the column that `first` names has moved here: it is emptied
        OnlyReplaced,  // not in new files, only where an older file lacked the whole table
    } note = None;
};

struct ShopTable {
    QString name;               // as created; SQL finds it in any letter case
    QList<ShopColumn> columns;  // `select *` and readers by position see this order
    QStringList indexes;        // "fecha,codigo"
    QStringList remadeWithout;  // a table that lacks one of these gets the whole layout anew, rows kept
};

const QList<ShopTable>& shopTables();
const ShopTable& shopTable(const QString& name);

// All tables of a shop, empty, in a new database.
void CrearTablas(const Database& base);
void CrearTabla(const Database& base, const ShopTable& table, const QList<Column>& columns);
