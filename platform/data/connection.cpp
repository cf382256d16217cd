/*
 * Keeps one SQLite handle for each file, and with it the prepared statements, the known table
 * shapes and the depth of nested transactions. Connection::of finds the open handle by device and
 * inode or makes a new one. Statements are lent by `take` and come back through `giveBack`, while
 * `beginLevel` and `endLevel` go in pairs. `shape` and `columnsOf` answer from caches, which
 * `shape` empties when the schema version has changed. `fail` turns a SQLite error into a
 * DatabaseError.
 */
#include "platform/data/connection.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFile>
#include <QFileInfo>
#include <QUrl>
#include <map>

#include "platform/data/database.h"

namespace {

using FileId = std::pair<dev_t, ino_t>;

// One SQLite handle for each file, found by what the file is and not by how its path is written.
std::map<FileId, std::weak_ptr<Connection>>& openFiles() {
    // Weak pointers: the map keeps no file open, and an entry expires with the last user of its
    // connection.
    static std::map<FileId, std::weak_ptr<Connection>> files;
    return files;
}

// The claims belong to the host connection's `attached`, so a detach or the end of the host lets
// the entry expire.
std::map<FileId, std::weak_ptr<FileClaim>>& attachedFiles() {
    static std::map<FileId, std::weak_ptr<FileClaim>> files;
    return files;
}

// The levels of all connections together; a nested level counts as one more.
int openLevels = 0;

// Else each of the engine's many allocations takes a lock, for a count that nobody reads.
[[maybe_unused]] const int uncounted = sqlite3_config(SQLITE_CONFIG_MEMSTATUS, 0);

std::optional<FileId> idOf(const QString& path) {
    struct stat status;
    // stat follows links, so a link and its target give the same id. A missing file or a folder
    // gives none.
    if (stat(QFile::encodeName(path).constData(), &status) != 0 || !S_ISREG(status.st_mode)) return {};
    return FileId{status.st_dev, status.st_ino};
}

// A sleep may last longer than asked, so the clock counts and not the tries.
int waitForOther(void* pointer, int tries) {
    auto& connection = *static_cast<Connection*>(pointer);
    // SQLite passes 0 at the first try for a lock, which starts the clock anew. Returning 0 gives
    // up, and the statement then fails with SQLITE_BUSY.
    if (tries == 0) connection.waiting.start();
    if (connection.waiting.hasExpired(connection.waitMilliseconds)) return 0;
    usleep(1000);
    return 1;
}

// An open is tried once by most callers; this bridges another program's short writes.
constexpr int openWait = 250;
constexpr int writeWait = 25000;
// Bounds the idle statements and the cached result columns alike.
constexpr qsizetype keptStatements = 100;

struct Fault {
    int code;
    int number;
};

constexpr Fault faults[] = {
    {SQLITE_BUSY, DatabaseError::RowLocked},    {SQLITE_LOCKED, DatabaseError::RowLocked},
    {SQLITE_READONLY, DatabaseError::ReadOnly}, {SQLITE_FULL, DatabaseError::DiskFull},
    {SQLITE_NOTADB, DatabaseError::Damaged},    {SQLITE_CORRUPT, DatabaseError::Damaged},
    {SQLITE_CANTOPEN, DatabaseError::NotFound}, {SQLITE_ERROR, DatabaseError::SqlFault},
};

// A refused value names the rule that it broke; each rule belongs to one number.
int constraintNumber(const QString& message) {
    // The message carries the text of the broken rule, and the first match wins: a rule with both
    // "length(" and " AND " counts as TooLong.
    if (message.contains(u"length(")) return DatabaseError::TooLong;
    if (message.contains(u"=''")) return DatabaseError::EmptyText;
    if (message.contains(u" AND ")) return DatabaseError::OutOfRange;
    return DatabaseError::NotANumber;
}

}  // namespace

bool anyTransactionOpen() { return openLevels > 0; }

std::shared_ptr<Connection> Connection::of(const QString& path) {
    const auto id = idOf(path);
    if (!id) throw DatabaseError(DatabaseError::NotFound, path + u" not found");
    if (auto open = openFiles()[*id].lock()) return open;
    // No handle is open for the file at this point, so this refuses one that is attached to
    // another connection.
    refuseWhenOpenHere(path);
    auto connection = std::make_shared<Connection>(path);
    openFiles()[*id] = connection;
    return connection;
}

// Two handles of one thread would wait for each other's locks.
void Connection::refuseWhenOpenHere(const QString& path) {
    const auto id = idOf(path);
    // An id that is new to a map gets an empty entry, which counts as expired. A path without a
    // file passes.
    if (id && !(openFiles()[*id].expired() && attachedFiles()[*id].expired()))
        throw DatabaseError(DatabaseError::InUse, path + u" is in use by this program");
}

Connection::Connection(const QString& path) : path(path), claim(std::make_unique<FileClaim>(path, false)) {
    const QByteArray name = path.toUtf8();
    // Without the CREATE flag a missing file is an error and is not made. NOMUTEX leaves it to the
    // program that no two threads use the handle at once. URI is needed for the address that
    // `attach` builds.
    int code = sqlite3_open_v2(name.constData(), &handle,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX | SQLITE_OPEN_URI, nullptr);
    try {
        if (code != SQLITE_OK) fail(code);
        sqlite3_extended_result_codes(handle, 0);
        sqlite3_busy_handler(handle, waitForOther, this);
        // With both settings off, a misspelt name in double quotes is an error instead of being
        // read as a text.
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
        installFunctions(handle);
        waitMilliseconds = openWait;
        sqlite3_exec(handle, "PRAGMA cache_size=-32768; PRAGMA temp_store=MEMORY", nullptr, nullptr, nullptr);
        // SQLite opens lazily: touch the file now, so that a lock or a damage shows here.
        // A commit is the deletion of its journal, and only EXTRA waits for that to reach the disk: else a
        // power cut takes back tickets that the scale has since been told are stored.
        code = sqlite3_exec(handle, "PRAGMA synchronous=EXTRA; SELECT count(*) FROM sqlite_schema", nullptr,
                            nullptr, nullptr);
        if (code == SQLITE_BUSY)
            throw DatabaseError(DatabaseError::InUse, path + u" is in use by another program");
        if (code != SQLITE_OK) fail(code);
        waitMilliseconds = writeWait;
    } catch (...) {
        // The destructor does not run when a constructor throws, so the handle has to be closed
        // here.
        close();
        throw;
    }
}

Connection::~Connection() { close(); }

void Connection::close() {
    for (sqlite3_stmt* statement : idle) sqlite3_finalize(statement);
    idle.clear();
    sqlite3_close_v2(handle);
    handle = nullptr;
}

sqlite3_stmt* Connection::take(const QString& sql) {
    // A null in `idle` stands for a statement that is lent out. Whoever asks for the same SQL
    // meanwhile gets a freshly prepared one.
    if (const auto kept = idle.find(sql); kept != idle.end() && *kept) return std::exchange(*kept, nullptr);
    const QByteArray text = sql.toUtf8();
    sqlite3_stmt* statement = nullptr;
    const char* rest = nullptr;
    const int code = sqlite3_prepare_v2(handle, text.constData(), int(text.size()) + 1, &statement, &rest);
    if (code != SQLITE_OK) fail(code);
    // SQLite reports success for a text of blanks or comments alone, but gives no statement.
    if (!statement) throw DatabaseError(DatabaseError::SqlFault, "an empty statement");
    // "select 1; select 2" leaves " select 2" and is refused; after a final semicolon only blanks
    // may follow.
    if (rest && !QByteArray(rest).trimmed().isEmpty()) {
        sqlite3_finalize(statement);
        throw DatabaseError(DatabaseError::SqlFault, "more than one statement");
    }
    return statement;
}

void Connection::giveBack(const QString& sql, sqlite3_stmt* statement) {
    // Ends the reading and drops the bound values, so that the next taker starts afresh.
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    // Fills the place that `take` left empty, or makes a new one while there is room. If two
    // statements of the same SQL were out, the first one back gets the place and the other is
    // finalized.
    if (const auto place = idle.find(sql); place != idle.end() && !*place) {
        *place = statement;
    } else if (place == idle.end() && idle.size() < keptStatements) {
        idle.insert(sql, statement);
    } else {
        sqlite3_finalize(statement);
    }
}

QString Connection::attach(const QString& file, bool readOnly) {
    const auto id = idOf(file);
    if (!id) throw DatabaseError(DatabaseError::NotFound, file + u" not found");
    refuseWhenOpenHere(file);
    if (levels > 0)
        throw DatabaseError(DatabaseError::SqlFault, file + u" can't be attached in a transaction");
    // Claimed before the ATTACH; if that throws, the claim goes with this pointer.
    const auto held = std::make_shared<FileClaim>(file, false);
    static int count = 0;
    // Counts on through all connections, so a schema name does not come back within a run.
    const QString schema = u"attached%1"_qs.arg(++count);
    // Encoded in full, so that a "?" or "#" in the file's name isn't taken for a part of the
    // address.
    const QString address =
        QUrl::fromLocalFile(QFileInfo(file).absoluteFilePath()).toString(QUrl::FullyEncoded);
    try {
        Statement(*this, u"ATTACH ? AS " + schema, {QString(address + (readOnly ? "?mode=ro" : ""))}).run();
    } catch (const DatabaseError& error) {
        // `fail` puts the host's path before its messages; here the path of the attached file
        // takes its place.
        throw DatabaseError(error.number, file + u": " + QString(error.description).remove(path + u": "));
    }
    attached.insert(schema, held);
    attachedFiles()[*id] = held;
    return schema;
}

void Connection::detach(const QString& schema) {
    Statement(*this, "DETACH ?", {schema}).run();
    // Only after the DETACH has succeeded: if it throws, the file still counts as in use.
    attached.remove(schema);
}

void Connection::beginLevel() {
    // Else each change in it would be refused one by one.
    if (sqlite3_db_readonly(handle, "main") == 1)
        throw DatabaseError(DatabaseError::ReadOnly, path + u" is read-only");
    // IMMEDIATE takes the write lock now, so the wait for another program falls here and not at a
    // later change. Inner levels are savepoints, the second level being "level1".
    const QString sql = levels == 0 ? "BEGIN IMMEDIATE" : u"SAVEPOINT level%1"_qs.arg(levels);
    Statement(*this, sql).run();
    // Counted only once the statement has succeeded, so a failed begin must not be followed by
    // `endLevel`.
    ++levels;
    ++openLevels;
}

// A full disk or a damaged page makes SQLite roll back the whole transaction by itself. Whatever is written
// after that would be stored at once and alone.
void Connection::refuseWhenRolledBack() const {
    if (sqlite3_get_autocommit(handle))
        throw DatabaseError(DatabaseError::DiskFull, path + u": the changes were rolled back");
}

void Connection::endLevel(bool commit) {
    // Lowered first, so that `levels` again has the value that named the savepoint: the second
    // level began at 1 as "level1", and 2 goes back to 1 here. The counts are right even if
    // something below throws.
    --levels;
    --openLevels;
    if (commit) refuseWhenRolledBack();
    // SQLite has already undone everything, so there is nothing left to roll back.
    if (sqlite3_get_autocommit(handle)) return;
    if (levels > 0) {
        // ROLLBACK TO undoes the changes but keeps the savepoint; the RELEASE below removes it.
        if (!commit) Statement(*this, u"ROLLBACK TO level%1"_qs.arg(levels)).run();
        Statement(*this, u"RELEASE level%1"_qs.arg(levels)).run();
        return;
    }
    if (commit) {
        try {
            Statement(*this, "COMMIT").run();
            return;
        } catch (const DatabaseError&) {
            // A failed COMMIT can leave the transaction open, and its lock would stay. If SQLite
            // has ended it already, a ROLLBACK would be an error of its own.
            if (!sqlite3_get_autocommit(handle)) Statement(*this, "ROLLBACK").run();
            throw;
        }
    }
    Statement(*this, "ROLLBACK").run();
}

TableShape readShape(Connection& connection, const QString& schema, const QString& table) {
    Statement find(
        connection,
        u"SELECT name, sql FROM %1.sqlite_schema WHERE type='table' AND lower(name)=?"_qs.arg(schema),
        {table.toLower()});
    TableShape shape;
    if (!find.step()) return shape;
    shape.name = find.value(0).text();
    const QString sql = find.value(1).text();
    // Files are opened again and again, and all shops have the same tables.
    static QHash<QString, TableShape> byDefinition;
    // The CREATE text holds the table's name and columns, so equal texts have equal shapes,
    // whichever file they come from.
    if (const auto known = byDefinition.constFind(sql); known != byDefinition.cend()) return *known;
    Statement columns(connection, "SELECT name, type FROM pragma_table_info(?,?)", {shape.name, schema});
    while (columns.step()) {
        const QString name = columns.value(0).text();
        // Entered before the column is appended, so the size is the index that it is about to get.
        shape.byName.insert(name.toLower(), int(shape.columns.size()));
        shape.columns.append(columnFromDefinition(name, columns.value(1).text(), sql));
    }
    return *byDefinition.insert(sql, shape);
}

std::shared_ptr<const TableShape> Connection::shape(const QString& table) {
    Statement schemaVersion(*this, "PRAGMA schema_version");
    schemaVersion.step();
    const int version = int(schemaVersion.value(0).whole());
    // SQLite raises this number with each change of the schema, also one made by another program.
    if (version != shapesVersion) {
        shapes.clear();
        results.clear();
        // A kept `select *` would still tell the former columns.
        for (sqlite3_stmt* statement : std::as_const(idle)) sqlite3_finalize(statement);
        idle.clear();
    }
    shapesVersion = version;
    const QString key = table.toLower();
    if (auto known = shapes.value(key)) return known;

    auto shape = std::make_shared<TableShape>(readShape(*this, "main", table));
    // A missing table is not remembered, so it is looked up again next time.
    if (shape->columns.isEmpty()) return nullptr;
    shapes.insert(key, shape);
    return shape;
}

const ResultColumns& Connection::columnsOf(const QString& sql, const TableShape& table) {
    if (const auto known = results.constFind(sql); known != results.constEnd()) return *known;
    ResultColumns columns;
    columns.add(Statement(*this, sql));
    for (const QString& name : std::as_const(columns.names)) {
        // A result column that the table does not have, such as a computed one, is treated as
        // Memo.
        const int column = table.byName.value(name.toLower(), -1);
        columns.types.append(column < 0 ? Column{name, ColumnType::Memo} : table.columns[column]);
        columns.quoted.append(quotedName(name));
    }
    // A full cache is emptied as a whole. The reference that is returned holds only until
    // `results` changes again.
    if (results.size() >= keptStatements) results.clear();
    return *results.insert(sql, columns);
}

void Connection::fail(int code) const {
    const QString message = QString::fromUtf8(sqlite3_errmsg(handle));
    // The low byte is the basic code: 2067, a broken unique rule, gives 19, which is
    // SQLITE_CONSTRAINT.
    const int plain = code & 0xFF;
    if (plain == SQLITE_CONSTRAINT) throw DatabaseError(constraintNumber(message), message);
    // The texts are tested before the table of faults, because SQLite reports all of these with
    // the same SQLITE_ERROR, which would end as a mere SqlFault.
    if (message.startsWith(u"no such table")) throw DatabaseError(DatabaseError::NoTable, message);
    if (message.startsWith(u"no such column") || message.contains(u"has no column"))
        throw DatabaseError(DatabaseError::UnknownColumn, message);
    if (message.contains(u"already exists") || message.startsWith(u"duplicate column"))
        throw DatabaseError(DatabaseError::Exists, message);
    for (const Fault& fault : faults)
        if (fault.code == plain) throw DatabaseError(fault.number, path + u": " + message);
    // A code that the table lacks keeps SQLite's own number.
    throw DatabaseError(plain, path + u": " + message);
}
