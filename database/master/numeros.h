#pragma once
#include "core/shop/tienda.h"

// The first column of a query, for the lists of stored keys.
inline QList<int> numbersOf(const QString& sql, const Values& values = {}) {
    QList<int> numbers;
    for (Recordset& row : Tienda().query(sql, values)) numbers.append(int(row[0].whole()));
    return numbers;
}
