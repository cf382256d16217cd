#pragma once
#include "core/shop/juntos.h"

struct ColumnValue {
    const char* name;
    Value value;
};

// Writes the columns into the row that was found or, when none was, into a new one. True: a new one.
bool storeRow(Recordset& found, const QList<ColumnValue>& columns);
