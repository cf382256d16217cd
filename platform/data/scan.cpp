/*
 * Reads a whole result at once and hands it out again row by row. The constructor packs the values
 * into block; when that is full, putAside() writes it to a temporary file and starts it afresh.
 * next() unpacks one row from block and, at its end, has takeBack() load the following one from
 * the file. A small result never touches the file.
 */
#include "platform/data/scan.h"

#include <cerrno>
#include <cstring>

#include "platform/data/connection.h"

namespace {

constexpr qsizetype blockSize = 1 << 20;

[[noreturn]] void failAside() {
    throw DatabaseError(DatabaseError::DiskFull,
                        u"the temporary file of a large query: " + qt_error_string(errno));
}

// Copies the bytes as they lie in memory, which will do because the same process reads them back.
template <class Plain>
void put(QByteArray& block, Plain plain) {
    block.append(reinterpret_cast<const char*>(&plain), sizeof plain);
}

template <class Plain>
Plain take(const char*& from) {
    Plain plain;
    std::memcpy(&plain, from, sizeof plain);
    from += sizeof plain;
    return plain;
}

// Layout: one byte for the type, then 8 bytes for a number, nothing for NULL, or a size and the
// bytes for a text. takeValue() must read exactly this. Blobs take the way of texts.
void putValue(QByteArray& block, sqlite3_value* value) {
    const int type = sqlite3_value_type(value);
    block.append(char(type));
    if (type == SQLITE_INTEGER) {
        put<qint64>(block, sqlite3_value_int64(value));
    } else if (type == SQLITE_FLOAT) {
        put<double>(block, sqlite3_value_double(value));
    } else if (type != SQLITE_NULL) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(value));
        // Asked after sqlite3_value_text(), so that it counts the bytes of the UTF-8 form.
        const int size = sqlite3_value_bytes(value);
        put<int>(block, size);
        block.append(text, size);
    }
}

Value takeValue(const char*& from) {
    const char type = take<char>(from);
    if (type == SQLITE_INTEGER) return take<qint64>(from);
    if (type == SQLITE_FLOAT) return take<double>(from);
    if (type == SQLITE_NULL) return {};
    const int size = take<int>(from);
    from += size;
    return QString::fromUtf8(from - size, size);
}

}  // namespace

Scan::Scan(const Database& database, const QString& sql, const Values& values) {
    Statement statement(database.used(), sql, values);
    if (statement.writes()) throw DatabaseError(DatabaseError::SqlFault, "not a query");
    bool found =
        statement.step();  // first: it meets a change of the tables since the statement was last used
    const int columns = statement.columnCount();
    for (int i = 0; i < columns; ++i) names.append(statement.columnName(i));
    row.resize(columns);
    for (; found; found = statement.step(), ++rows) {
        // Tested between rows, so a row is never split over two blocks; a block may exceed
        // blockSize by one row.
        if (block.size() >= blockSize) putAside();
        for (int i = 0; i < columns; ++i) putValue(block, sqlite3_column_value(statement.raw(), i));
    }
    if (!file) return;
    // The last block can't be empty, since in the loop a row follows each putAside().
    putAside();
    // A stream must be flushed or repositioned between writing and reading; the flush also brings
    // out late write errors.
    if (fflush(file.get()) != 0 || fseek(file.get(), 0, SEEK_SET) != 0) failAside();
}

void Scan::putAside() {
    if (!file) file.reset(tmpfile());
    const size_t size = size_t(block.size());
    if (!file || fwrite(&size, sizeof size, 1, file.get()) != 1 ||
        fwrite(block.constData(), size, 1, file.get()) != 1)
        failAside();
    // Leaves at equal to the block's size, so the first next() goes to the file.
    block.resize(0);
}

bool Scan::takeBack() {
    if (!file) return false;
    size_t size = 0;
    if (fread(&size, sizeof size, 1, file.get()) != 1) {
        // Reading no size is the normal end of the file, unless the stream reports an error.
        if (ferror(file.get())) failAside();
        return false;
    }
    block.resize(qsizetype(size));
    at = 0;
    if (fread(block.data(), size, 1, file.get()) != 1) failAside();
    return true;
}

bool Scan::next() {
    if (at == block.size() && !takeBack()) return false;
    const char* from = block.constData() + at;
    for (Value& value : row) value = takeValue(from);
    at = from - block.constData();
    return true;
}
