/*
 * Runs SQL on the one connection that a process shares for a file. Methods that need the
 * connection reach it through used(), which throws when no database is open, and they work through
 * a short-lived Statement. Changes to data and tables go through execute(), where the read-only
 * flag of this object is tested. Transaction counts levels on the same connection, so calls made
 * on the file while it is open belong to it.
 */
#include "platform/data/database.h"

#include <QFileInfo>

#include "platform/data/connection.h"
#include "platform/data/filecare.h"
#include "platform/files/paths.h"

Database Database::open(const QString& path, bool readOnly) {
    Database database;
    database.connection = Connection::of(resolvePath(path));
    database.readOnly = readOnly;
    return database;
}

Database Database::create(const QString& path) {
    const QString file = resolvePath(path);
    if (QFileInfo::exists(file)) throw DatabaseError(DatabaseError::Exists, file + u" exists already");
    putJournalAside(file);
    sqlite3* handle = nullptr;
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    int code = sqlite3_open_v2(file.toUtf8().constData(), &handle, flags, nullptr);
    // An empty file is no database yet: write the first page.
    if (code == SQLITE_OK) code = sqlite3_exec(handle, "PRAGMA user_version=4", nullptr, nullptr, nullptr);
    // The message belongs to the handle, so it is copied before the handle is closed. Closing is
    // needed even when the opening failed.
    const QString message = QString::fromUtf8(sqlite3_errmsg(handle));
    sqlite3_close(handle);
    if (code == SQLITE_FULL) throw DatabaseError(DatabaseError::DiskFull, file + u": " + message);
    if (code != SQLITE_OK) throw DatabaseError(DatabaseError::ReadOnly, file + u": " + message);
    return open(path);
}

Connection& Database::used() const {
    if (!connection) throw DatabaseError(DatabaseError::NoRecordset, "no database is open");
    return *connection;
}

QString Database::path() const { return connection ? connection->path : QString(); }

Recordset Database::query(const QString& sql, const Values& values) const {
    return Recordset(*this, sql, values);
}

Value Database::value(const QString& sql, const Values& values) const {
    Statement statement(used(), sql, values);
    // Tested before the first step, so a refused statement has changed nothing.
    if (statement.writes()) throw DatabaseError(DatabaseError::SqlFault, "not a query");
    return statement.step() ? statement.value(0) : Value();
}

int Database::execute(const QString& sql, const Values& values) const {
    Statement statement(used(), sql, values);
    // The connection may be shared with objects that are allowed to write, so the flag is tested
    // here for each call.
    if (readOnly && statement.writes())
        throw DatabaseError(DatabaseError::ReadOnly, "the database is open for reading only");
    // The totals are compared because sqlite3_changes() would still give the count of an earlier
    // statement after a CREATE or DROP. Rows changed by triggers are counted too.
    const int before = sqlite3_total_changes(connection->handle);
    statement.run();
    return sqlite3_total_changes(connection->handle) - before;
}

QStringList Database::tables() const {
    QStringList names;
    Statement statement(
        used(),
        "SELECT name FROM sqlite_schema WHERE type='table' AND name NOT LIKE 'sqlite%' ORDER BY rowid");
    while (statement.step()) names.append(statement.value(0).text());
    return names;
}

bool Database::hasTable(const QString& name) const { return used().shape(name) != nullptr; }

bool Database::hasColumn(const QString& table, const QString& column) const {
    const auto shape = used().shape(table);
    return shape && shape->byName.contains(column.toLower());
}

QList<Column> Database::columns(const QString& table) const {
    const auto shape = used().shape(table);
    if (!shape) throw DatabaseError(DatabaseError::NoTable, u"no such table: " + table);
    return shape->columns;
}

void Database::createTable(const QString& name, const QList<Column>& columns) const {
    QStringList definitions;
    for (const Column& column : columns) definitions.append(columnDefinition(column));
    execute(u"CREATE TABLE %1(%2)"_qs.arg(quotedName(name), definitions.join(u", ")));
}

void Database::dropTable(const QString& name) const { execute(u"DROP TABLE " + quotedName(name)); }

void Database::addColumn(const QString& table, const Column& column) const {
    execute(u"ALTER TABLE %1 ADD COLUMN %2"_qs.arg(quotedName(table), columnDefinition(column)));
}

// The rule stands in the table's own definition. Taking away or adding a CHECK doesn't touch the rows, so the
// definition is edited in place, as SQLite's documentation tells for such a change.
void Database::setAllowEmpty(const QString& table, const QString& column, bool allow) const {
    const auto shape = used().shape(table);
    const int at = shape ? shape->byName.value(column.toLower(), -1) : -1;
    if (at < 0)
        throw DatabaseError(DatabaseError::UnknownColumn, u"no such column: " + table + u'.' + column);
    const Column& known = shape->columns[at];
    if (known.allowEmpty == allow || !known.isText()) return;

    Column wanted = known;
    wanted.allowEmpty = allow;
    // A throw below leaves the transaction uncommitted, and its destructor then undoes the edit.
    Transaction transaction(*this);
    // Defensive mode would refuse writes to sqlite_schema even with writable_schema on.
    sqlite3_db_config(connection->handle, SQLITE_DBCONFIG_DEFENSIVE, 0, nullptr);
    execute("PRAGMA writable_schema=ON");
    // The stored text is searched for the definition exactly as columnDefinition() writes it. The
    // name is compared with its case, so it must be shape->name and not the caller's spelling.
    const int changed = execute("UPDATE sqlite_schema SET sql=replace(sql,?,?) WHERE type='table' AND name=?",
                                {columnDefinition(known), columnDefinition(wanted), shape->name});
    const qint64 version = value("PRAGMA schema_version").whole();
    // A raised number, say 41 to 42, tells other connections to read the table definitions again.
    execute(u"PRAGMA schema_version=%1"_qs.arg(version + 1));
    execute("PRAGMA writable_schema=OFF");
    if (changed != 1)
        throw DatabaseError(DatabaseError::SqlFault, u"the definition of %1 is unknown"_qs.arg(table));
    transaction.commit();
}

void Database::createIndex(const QString& table, const QStringList& columns) const {
    QStringList names;
    for (const QString& column : columns) names.append(quotedName(column));
    // IF NOT EXISTS goes by this name alone: table sales with the columns day and shop gives
    // sales_day_shop.
    const QString name = quotedName(table + u'_' + columns.join(u'_'));
    execute(u"CREATE INDEX IF NOT EXISTS %1 ON %2(%3)"_qs.arg(name, quotedName(table), names.join(u',')));
}

// Holds for all objects in the process that share this connection.
void Database::setWait(int milliseconds) const { used().waitMilliseconds = milliseconds; }

// Its own pointer keeps the connection alive when the Database is closed first. If beginLevel()
// throws, the destructor doesn't run, so no level is ended that was not begun.
Transaction::Transaction(const Database& database) : connection(database.connection) {
    database.used().beginLevel();
}

Transaction::~Transaction() {
    if (!open) return;
    // An exception that left a destructor would end the program.
    try {
        connection->endLevel(false);
    } catch (const DatabaseError&) {
        // What can't be rolled back now is rolled back from the journal at the next opening.
    }
}

void Transaction::commit() {
    // Cleared first: if endLevel() throws, the destructor must not end the level a second time.
    open = false;
    connection->endLevel(true);
}
