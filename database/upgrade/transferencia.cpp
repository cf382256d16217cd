#include "database/upgrade/transferencia.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "database/upgrade/formato.h"
#include "platform/files/paths.h"

namespace {

constexpr const char* masterTables[] = {"iva",    "fam_code", "familias",   "articulo",
                                        "teclas", "text15",   "lintxt2040", "tramos"};

void copyTable(const Database& from, const Database& to, const QString& table) {
    Recordset rows = from.query(u"select * from " + table);
    if (rows.eof()) return;
    QStringList columns, marks;
    for (const QString& column : rows.columnNames()) {
        columns.append(quotedName(column));
        marks.append("?");
    }
    to.execute(u"delete from " + table);
    const QString insert =
        u"insert into %1(%2) values(%3)"_qs.arg(table, columns.join(u','), marks.join(u','));
    for (Recordset& row : rows) {
        Values values;
        for (int i = 0; i < columns.size(); ++i) values.append(row[i]);
        to.execute(insert, values);
    }
}

}  // namespace

bool TransferirTabla(const QString& origen, const QString& destino) {
    try {
        if (QFileInfo(resolvePath(origen)) == QFileInfo(resolvePath(destino)))
            throw DatabaseError(DatabaseError::InUse, "a shop can't be copied onto itself");
        ActualizarFormato(destino);
        const Database from = Database::open(origen, true);
        const Database to = Database::open(destino);
        Transaction transaction(to);
        for (const QString table : masterTables) {
            EscribirLog(u"Base Origen:" + origen);
            EscribirLog(u"transferencia:" + table);
            EscribirLog(u"Base Destino:" + destino);
            copyTable(from, to, table);
        }
        transaction.commit();
        return true;
    } catch (const DatabaseError& error) {
        EscribirLog(u"error en TransferirTabla:" + error.description);
        return false;
    }
}
