#include "database/upgrade/transferencia.h"

#include <QFileInfo>
#include <QScopeGuard>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "database/archive/moverows.h"
#include "database/upgrade/formato.h"
#include "platform/files/paths.h"

namespace {

constexpr const char* masterTables[] = {"iva",    "fam_code", "familias",   "articulo",
                                        "teclas", "text15",   "lintxt2040", "tramos"};

// What the source has sent, it has sent to its own scales.
QHash<QString, QString> sendFlags(const Database& shop, const QString& table) {
    QHash<QString, QString> flags;
    for (const Column& column : shop.columns(table))
        if (column.name.startsWith(u"tran_", Qt::CaseInsensitive) && column.isText() && column.size == 1)
            flags.insert(column.name, u"'%1'"_qs.arg(PorEnviar));
    return flags;
}

bool definedAlike(const AttachedFile& files, const QString& table) {
    const auto definition = [&](const Schema& file) {
        const QString sql = u"select sql from %1 where type='table' and name=? collate nocase"_qs;
        return file.database.value(sql.arg(file.table("sqlite_master")), {table}).text();
    };
    return definition(files.host()) == definition(files.file());
}

// The target forgets them with its rows, so no send of changes takes them off its scales.
QStringList articlesOnlyInTarget(const AttachedFile& files) {
    const QString sql =
        u"select distinct codigo from %1 where codigo not in"
        " (select codigo from %2 where codigo is not null) and exists (select 1 from %2) order by 1"_qs;
    QStringList codes;
    for (Recordset& row :
         files.host().database.query(sql.arg(files.file().table("articulo"), files.host().table("articulo"))))
        codes << row[0].text();
    return codes;
}

}  // namespace

bool TransferirTabla(const QString& origen, const QString& destino) {
    try {
        if (QFileInfo(resolvePath(origen)) == QFileInfo(resolvePath(destino)))
            throw DatabaseError(DatabaseError::InUse, "a shop can't be copied onto itself");
        ActualizarFormato(destino);
        const Database from = Database::open(origen);
        const AttachedFile to(from, destino);
        QList<TableRows> tables;
        for (const QString table : masterTables) {
            EscribirLog(u"Base Origen:" + origen);
            EscribirLog(u"transferencia:" + table);
            EscribirLog(u"Base Destino:" + destino);
            if (!from.value(u"select 1 from " + table).isNull())
                tables.append({.table = table, .replace = true, .instead = sendFlags(from, table)});
        }
        // Rows that have passed the same rules in the source aren't tested again, which takes half the time.
        const auto checkAgain = qScopeGuard([&] { from.execute("PRAGMA ignore_check_constraints=0"); });
        if (std::ranges::all_of(tables, [&](const TableRows& rows) { return definedAlike(to, rows.table); }))
            from.execute("PRAGMA ignore_check_constraints=1");
        const QStringList left = articlesOnlyInTarget(to);
        copyRows(to.host(), to.file(), tables);
        if (!left.isEmpty())
            EscribirLog(u"Artículos quitados de %1 que pueden seguir en sus balanzas: %2"_qs.arg(
                destino, left.join(u' ')));
        return true;
    } catch (const DatabaseError& error) {
        EscribirLog(u"error en TransferirTabla:" + error.description);
        return false;
    }
}
