#pragma once
#include <QString>

// What a query is made of. "select <columns> from <one table> [where ...] [order by ...]" gives rows that can
// be changed; everything else (joins, sums, distinct, unions) gives rows to read.
struct SelectShape {
    bool updatable = false;
    QString tableName;
    QString table;     // as it stands in statements
    QString idsSql;    // the row ids as its last column, in the order of entry unless the query orders
    QString fetchSql;  // one row by its id
};

SelectShape selectShape(const QString& sql);
