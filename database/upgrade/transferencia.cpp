/*
 * Copies a shop's master tables into a scratch file once, and from there into one target after
 * another. The OrigenTransferencia constructor builds that file through putAside(), which already
 * sets the send flags; TransferirTabla() attaches it to a target and replaces the tables together.
 * The object must outlive the transfers that use it, since its destructor deletes the file. Errors
 * leave the constructor as exceptions, while a transfer logs a DatabaseError and returns false.
 */
#include "database/upgrade/transferencia.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "database/archive/moverows.h"
#include "database/articles/familiaausente.h"
#include "database/upgrade/formato.h"
#include "platform/data/filecare.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

constexpr const char* masterTables[] = {"iva",    "fam_code", "familias",   "articulo",
                                        "teclas", "text15",   "lintxt2040", "tramos"};

// What the source has sent, it has sent to its own scales.
QHash<QString, QString> sendFlags(const Schema& shop, const QString& table) {
    // Maps each one-character text column that starts with tran_ to the SQL literal that
    // copyRows() gets for it in place of the source's value.
    QHash<QString, QString> flags;
    for (const Column& column : shop.columns(table))
        if (column.name.startsWith(u"tran_", Qt::CaseInsensitive) && column.isText() && column.size == 1)
            flags.insert(column.name, u"'%1'"_qs.arg(PorEnviar));
    return flags;
}

void putAside(const AttachedFile& shop) {
    const Database& copy = shop.host().database;
    copy.execute("PRAGMA ignore_check_constraints=1");  // these rows have passed the same rules
    // Descending by type puts 'table' before 'index', since an index can't be created before its
    // table. Indexes that SQLite makes itself for a key or a unique rule have no sql; they come
    // with the table.
    const QString definitions =
        u"select sql from %1 where tbl_name=? collate nocase and type in ('table','index') and sql not null"
        " order by type desc"_qs.arg(shop.file().table("sqlite_master"));
    Transaction transaction(copy);
    for (const QString table : masterTables) {
        for (const Values& definition : Scan(copy, definitions, {table})) copy.execute(definition[0].text());
        copyRows(shop.file(), shop.host(), {{.table = table, .instead = sendFlags(shop.file(), table)}});
    }
    transaction.commit();
}

// Those that the target is about to lose with its rows.
Values codesOnlyInTarget(const Schema& from, const Schema& to, const QString& table, const QString& code) {
    // With 1, 2 and 3 in the target and 2 and 3 in the source this gives 1. An empty source table
    // gives nothing, because TransferirTabla() doesn't replace such a table and so no code is
    // lost.
    const QString sql =
        u"select %3 from %1 where %3 not null and exists (select 1 from %2)"
        " except select %3 from %2 order by 1"_qs;
    Values codes;
    for (const Values& row : Scan(to.database, sql.arg(to.table(table), from.table(table), code)))
        codes.append(row[0]);
    return codes;
}

// As deletions they still leave the target's scales.
QStringList copyMaster(const Schema& from, const Schema& to, const QList<TableRows>& tables) {
    return storeTogether(to.database, [&](const Database& target) {
        // Both must be read before copyRows(): afterwards the target's own rows are gone and there
        // is nothing left to compare with.
        const Values articles = codesOnlyInTarget(from, to, "articulo", "codigo"),
                     families = codesOnlyInTarget(from, to, "fam_code", "codi_fam");
        copyRows(from, to, tables);
        for (const Value& code : families)
            target.execute("insert into fam_code(codi_fam,posicion) values(?,?)", {code, FamiliaBorrada});
        QStringList left;
        for (const Value& code : articles) {
            target.execute("insert into articulo(codigo,borrado,tran_plu) values(?,-1,?)", {code, PorEnviar});
            left.append(code.text());
        }
        return left;
    });
}

}  // namespace

OrigenTransferencia::OrigenTransferencia(const QString& base)
    : base(base), copia(besideProgram("dirtmpvekta/transfer.mdb")) {
    makeFolder(folderOf(copia));
    buildDatabase(copia, [&](Database& nueva) { putAside(AttachedFile(nueva, base, true)); });
}

OrigenTransferencia::~OrigenTransferencia() {
    // An exception that leaves a destructor ends the program, so a failed deletion is only logged.
    try {
        deleteDatabase(copia);
    } catch (const DatabaseError& error) {
        EscribirLog(error.description);  // the next transfer replaces it
    }
}

bool TransferirTabla(const OrigenTransferencia& origen, const QString& destino) {
    try {
        // Compared as files, not as strings, so that two spellings of one path count as the same
        // shop. The exception is caught below and makes the result false.
        if (QFileInfo(resolvePath(origen.base)) == QFileInfo(resolvePath(destino)))
            throw DatabaseError(DatabaseError::InUse, "a shop can't be copied onto itself");
        const Database target = Database::open(destino);
        // Before the copy, so that the rows meet a target with the present layout.
        ActualizarFormato(destino);
        // Not read-only: the engine would skip its rules, and so not see that the rows have passed the
        // target's.
        const AttachedFile source(target, origen.copia);
        target.execute(
            u"PRAGMA %1.synchronous=OFF"_qs.arg(source.file().name));  // it takes no part in the commit
        QList<TableRows> tables;
        for (const QString table : masterTables) {
            EscribirLog(u"Base Origen:" + origen.base);
            EscribirLog(u"transferencia:" + table);
            EscribirLog(u"Base Destino:" + destino);
            if (!target.value(u"select 1 from " + source.file().table(table)).isNull())
                tables.append({.table = table, .replace = true});
        }
        const QStringList left = copyMaster(source.file(), source.host(), tables);
        if (!left.isEmpty()) EscribirLog(u"Artículos quitados de %1: %2"_qs.arg(destino, left.join(u' ')));
        return true;
    } catch (const DatabaseError& error) {
        EscribirLog(u"error en TransferirTabla:" + error.description);
        return false;
    }
}
