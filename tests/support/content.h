#pragma once
#include "core/state/estado.h"
#include "platform/data/database.h"
#include "tests/support/text.h"

// All that a query finds, as one text to compare: columns apart by "|", rows by " / ". A missing value is
// "?".
inline QString content(const Database& database, const QString& sql, const Values& values = {}) {
    QStringList lines;
    for (Recordset rows = database.query(sql, values); !rows.eof(); rows.moveNext()) {
        QStringList cells;
        for (int i = 0; i < rows.columnNames().size(); ++i)
            cells.append(rows[i].isNull() ? QString("?") : rows[i].text());
        lines.append(cells.join(u'|'));
    }
    return lines.join(" / ");
}

// The same of the shop in use, opened only for this: another program may have it before and after.
inline QString enTienda(const QString& sql) { return content(Database::open(Rutas.RutaBaseDatos), sql); }

// Makes a table as an older version left it.
inline void dropColumn(const Database& database, const QString& table, const QString& column) {
    database.execute(u"alter table %1 drop column %2"_qs.arg(quotedName(table), quotedName(column)));
}
