/*
 * Ties the attachment of a second file to the life of an object, and gives SQL names and columns
 * for the tables of either file.
 */
#include "platform/data/attachedfile.h"

#include "platform/data/connection.h"
#include "platform/files/paths.h"

QString Schema::table(const QString& table) const { return name + u'.' + quotedName(table); }

QList<Column> Schema::columns(const QString& table) const {
    const QList<Column> found = readShape(database.used(), name, table).columns;
    // readShape returns an empty shape for an unknown table, so no columns means no table.
    if (found.isEmpty()) throw DatabaseError(DatabaseError::NoTable, u"no such table: " + table);
    return found;
}

AttachedFile::AttachedFile(const Database& host, const QString& path, bool readOnly)
    : attached(host, host.used().attach(resolvePath(path), readOnly)) {}

AttachedFile::~AttachedFile() {
    try {
        attached.database.used().detach(attached.name);
    } catch (const DatabaseError&) {
        // A transaction still holds it: it stays attached, and in use, until the host closes.
    }
}
