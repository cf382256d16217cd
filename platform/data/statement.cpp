/*
 * Wraps a prepared SQLite statement that is borrowed from the connection for the lifetime of the
 * object and given back under the same SQL text. The constructor binds the values, step() moves
 * from row to row, and value() reads a column of the row it stands on.
 */
#include "platform/data/connection.h"

Statement::Statement(Connection& connection, const QString& sql, const Values& values)
    : connection(connection), sql(sql), handle(connection.take(sql)) {
    // SQLite numbers its parameters from 1.
    for (qsizetype i = 0; i < values.size(); ++i) bind(int(i) + 1, values[i]);
}

Statement::~Statement() { connection.giveBack(sql, handle); }

void Statement::bind(int index, const Value& value) {
    if (value.isNull()) {
        sqlite3_bind_null(handle, index);
    } else if (value.isText()) {
        const QByteArray text = value.text().toUtf8();
        // TRANSIENT makes SQLite copy the bytes, since text is gone at the end of this block.
        sqlite3_bind_text(handle, index, text.constData(), int(text.size()), SQLITE_TRANSIENT);
    } else if (value == Value(value.whole())) {
        // A number without a fraction goes in as an integer, 5.0 as 5.
        sqlite3_bind_int64(handle, index, value.whole());
    } else {
        sqlite3_bind_double(handle, index, value.number());
    }
}

bool Statement::step() {
    if (connection.levels > 0) connection.refuseWhenRolledBack();
    const int code = sqlite3_step(handle);
    if (code == SQLITE_ROW) return true;
    if (code != SQLITE_DONE) connection.fail(code);
    return false;
}

QString Statement::columnName(int column) const {
    return QString::fromUtf8(sqlite3_column_name(handle, column));
}

Value Statement::value(int column) const {
    switch (sqlite3_column_type(handle, column)) {
        case SQLITE_INTEGER:
            return qint64(sqlite3_column_int64(handle, column));
        case SQLITE_FLOAT:
            return sqlite3_column_double(handle, column);
        case SQLITE_NULL:
            return {};
        default: {
            // Blobs come here too. The text is asked for before its size, so that the size is that
            // of the UTF-8 form.
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(handle, column));
            return QString::fromUtf8(text, sqlite3_column_bytes(handle, column));
        }
    }
}

void ResultColumns::add(const Statement& statement) {
    for (int i = 0; i < statement.columnCount(); ++i) {
        names.append(statement.columnName(i));
        const QString key = names.last().toLower();
        // Of two columns with the same name the first keeps it; the second can be reached by its
        // place only.
        if (!byName.contains(key)) byName.insert(key, i);
    }
}
