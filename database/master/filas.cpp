/*
 * Gives insert and update one path: callers query first, and columns they leave out of a found row
 * stay as stored.
 */
#include "database/master/filas.h"

bool storeRow(Recordset& found, const QList<ColumnValue>& columns) {
    const bool isNew = found.eof();
    if (isNew) {
        found.addNew();
    } else {
        found.edit();
    }
    for (const ColumnValue& column : columns) found[column.name] = column.value;
    found.update();
    return isNew;
}
