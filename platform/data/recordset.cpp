/*
 * Runs a query and walks its rows in one of two ways. When selectShape() finds a plain query of
 * one table, opening keeps only the row ids, and fetch() reads a row when the recordset comes to
 * stand on it; otherwise the rows themselves are kept and can only be read. The moves set place
 * and leave the rest to settle(), which loads current or clears it. edit() or addNew() must come
 * before assign(), which changes current alone, and update() then writes the flagged columns
 * through store() or insert().
 */
#include "platform/data/recordset.h"

#include <vector>

#include "platform/data/connection.h"
#include "platform/data/convert.h"
#include "platform/data/database.h"
#include "platform/data/selectshape.h"

using Row = std::vector<Value>;

struct Recordset::State {
    Database database;
    SelectShape select;

    // Its lists, and current, before and changed, share one index: the place of the column in the
    // query.
    ResultColumns columns;

    std::vector<qint64> ids;  // updatable: the rows, by what the table knows them
    std::vector<Row> rows;    // otherwise: the rows themselves
    // -1 stands before the first row and size() behind the last.
    qsizetype place = 0;
    Row current;

    enum class Mode { Reading, Editing, Adding } mode = Mode::Reading;
    Row before;  // the row as edit() found it
    std::vector<bool> changed;

    // Deleted rows still count, since their ids stay in the list.
    qsizetype size() const { return qsizetype(select.updatable ? ids.size() : rows.size()); }
    bool onRow() const { return place >= 0 && place < size(); }

    static Row read(const Statement& statement) {
        Row row(size_t(statement.columnCount()));
        for (int i = 0; i < statement.columnCount(); ++i) row[size_t(i)] = statement.value(i);
        return row;
    }

    // Needs onRow(). False means that the table no longer has a row with this id; current then
    // keeps its former content.
    bool fetch() {
        if (!select.updatable) {
            current = rows[size_t(place)];
            return true;
        }
        Statement statement(database.used(), select.fetchSql, {ids[size_t(place)]});
        if (!statement.step()) return false;
        current = read(statement);
        return true;
    }

    // Steps over rows that were deleted since the opening.
    void settle(int direction) {
        // Any move ends an edit, so values not yet written by update() are dropped here. Then,
        // with ids 4, 7 and 9 and row 7 deleted, moveNext() from place 0 comes to 1, finds nothing
        // and goes on to 2; movePrevious() from 2 ends at 0 in the same way.
        mode = Mode::Reading;
        while (onRow() && !fetch()) place += direction;
        // Empty marks that there is no row, which valueAt() relies on.
        if (!onRow()) current.clear();
    }

    void needRow() const {
        if (!onRow()) throw DatabaseError(DatabaseError::NoCurrentRow, "no current row");
    }

    // Also guards the use of ids, which is filled only for an updatable query.
    void needTable() const {
        if (!select.updatable)
            throw DatabaseError(DatabaseError::ReadOnly, "these rows belong to no single table");
        if (database.readOnly)
            throw DatabaseError(DatabaseError::ReadOnly, "the database is open for reading only");
    }

    // Columns that were not set are left out of the statement, so the table gives them their
    // defaults.
    void insert() {
        QString set, marks;
        Values values;
        values.reserve(qsizetype(changed.size()));
        for (size_t i = 0; i < changed.size(); ++i) {
            if (!changed[i]) continue;
            set += u',';
            set += columns.quoted[qsizetype(i)];
            marks += u",?";
            values.append(current[i]);
        }
        // Both lists begin with a comma, which mid(1) cuts off: ",[a],[b]" and ",?,?" become
        // "([a],[b]) VALUES(?,?)". SQLite takes no empty column list, hence DEFAULT VALUES when
        // nothing was set.
        const QString sql = set.isEmpty()
                                ? u"INSERT INTO %1 DEFAULT VALUES"_qs.arg(select.table)
                                : QString(u"INSERT INTO " + select.table + u'(' + QStringView(set).mid(1) +
                                          u") VALUES(" + QStringView(marks).mid(1) + u')');
        database.execute(sql, values);
        // Read straight after the insert, because the next one on this connection would replace
        // it.
        ids.push_back(sqlite3_last_insert_rowid(database.used().handle));
        // The new row is the last one, whatever order the query asked for.
        place = size() - 1;
    }

    // Finds the row by its id and also by the former values of the columns being set, so that the
    // check and the write are one statement. Setting valor from 5 to 0 gives "SET [valor]=? WHERE
    // rowid=? AND [valor] COLLATE BINARY IS ?" with 0, the id and 5. Changes by others to columns
    // not set here are neither noticed nor overwritten.
    void store() {
        QStringList sets, same;
        Values values, former;
        for (size_t i = 0; i < changed.size(); ++i) {
            if (!changed[i]) continue;
            const QString& name = columns.quoted[qsizetype(i)];
            sets.append(name + u"=?");
            // IS also matches NULL with NULL, which "=" would not. BINARY overrides the NOCASE of
            // text columns, so a change from "a" to "A" counts as a change.
            same.append(u" AND " + name + u" COLLATE BINARY IS ?");
            values.append(current[i]);
            former.append(before[i]);
        }
        // An UPDATE needs at least one column; without any, nothing is compared either.
        if (sets.isEmpty()) return;
        const QString sql =
            u"UPDATE %1 SET %2 WHERE rowid=?%3"_qs.arg(select.table, sets.join(u','), same.join(QString()));
        // The values stand in the order of the question marks: new ones, id, former ones. No row
        // is also hit when the row was deleted meanwhile, so that ends in the same error.
        if (database.execute(sql, values + Values{ids[size_t(place)]} + former) == 0)
            throw DatabaseError(DatabaseError::ChangedByAnother, "the row was changed by another user");
    }
};

// These are defined here because State is complete only in this file, and destroying the
// unique_ptr needs that. A recordset that was moved from has no state and behaves like an empty
// one.
Recordset::Recordset() = default;
Recordset::Recordset(Recordset&&) noexcept = default;
Recordset& Recordset::operator=(Recordset&&) noexcept = default;
Recordset::~Recordset() = default;

Recordset::Recordset(const Database& database, const QString& sql, const Values& values)
    : state(std::make_unique<State>()) {
    state->database = database;
    state->select = selectShape(sql);
    Connection& connection = database.used();
    if (state->select.updatable) {
        const auto shape = connection.shape(state->select.tableName);
        if (!shape) throw DatabaseError(DatabaseError::NoTable, u"no such table: " + state->select.tableName);
        state->columns = connection.columnsOf(state->select.fetchSql, *shape);
        // The id is taken from the last column, as idsSql may put the query's own columns in front
        // of it.
        Statement rows(connection, state->select.idsSql, values);
        while (rows.step()) state->ids.push_back(rows.value(rows.columnCount() - 1).whole());
    } else {
        Statement rows(connection, sql, values);
        // Asked before the first step(), so that a statement that writes is refused without having
        // run.
        if (rows.writes()) throw DatabaseError(DatabaseError::SqlFault, "not a query");
        bool found = rows.step();  // first: it meets a change of the tables since the statement was last used
        state->columns.add(rows);
        for (; found; found = rows.step()) state->rows.push_back(State::read(rows));
    }
    // Loads the first row that is still there, or leaves current empty.
    state->settle(1);
}

const Database& Recordset::database() const {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    return state->database;
}
bool Recordset::eof() const { return !state || state->place >= state->size(); }
// Without rows, bof() is true wherever place stands; just after opening, eof() is true as well.
bool Recordset::bof() const { return !state || state->place < 0 || state->size() == 0; }
int Recordset::count() const { return state ? int(state->size()) : 0; }

void Recordset::moveFirst() {
    if (!state) return;
    state->place = 0;
    state->settle(1);
}

void Recordset::moveNext() {
    // Keeps place from running on past size(), so that one movePrevious() gets back to the last
    // row.
    if (eof()) return;
    ++state->place;
    state->settle(1);
}

void Recordset::movePrevious() {
    if (!state || state->place < 0) return;
    --state->place;
    state->settle(-1);
}

void Recordset::moveLast() {
    if (!state) return;
    state->place = state->size() - 1;
    state->settle(-1);
}

void Recordset::moveTo(int row) {
    if (!state) return;
    // Not limited to the rows there are: a number out of range leaves no current row. If the row
    // was deleted, the next one behind it is taken.
    state->place = row;
    state->settle(1);
}

Recordset::Walk Recordset::begin() {
    // Each loop starts again from the first row and reads it anew.
    moveFirst();
    return {*this};
}

QStringList Recordset::columnNames() const { return state ? state->columns.names : QStringList(); }

int Recordset::columnIndex(const QString& name) const {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    // The keys are in lower case, so a name with capitals misses here and is found by the second
    // try.
    int column = state->columns.byName.value(name, -1);  // most names are written in lower case
    if (column < 0) column = state->columns.byName.value(name.toLower(), -1);
    if (column < 0) throw DatabaseError(DatabaseError::UnknownColumn, u"no such column: " + name);
    return column;
}

Value Recordset::valueAt(int column) const {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    // Asks for a row only when current is empty, since after addNew() there are values to read
    // even if place stands on no row.
    if (state->current.empty()) state->needRow();
    if (column < 0 || size_t(column) >= state->current.size())
        throw DatabaseError(DatabaseError::UnknownColumn, u"no column number %1"_qs.arg(column));
    return state->current[size_t(column)];
}

void Recordset::assign(int column, const Value& value) {
    if (state->mode == State::Mode::Reading)
        throw DatabaseError(DatabaseError::NoCurrentRow, "edit() or addNew() comes first");
    // Converted at once, so reading the field back before update() gives the value in the column's
    // type.
    state->current[size_t(column)] = convertFor(state->columns.types[column], value);
    state->changed[size_t(column)] = true;
}

void Recordset::edit() {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    state->needTable();
    state->needRow();
    // Makes before as fresh as possible: store() compares with what the table held now, not when
    // the recordset came to this row.
    if (!state->fetch()) throw DatabaseError(DatabaseError::NoCurrentRow, "the row was deleted");
    state->before = state->current;
    state->changed.assign(state->current.size(), false);
    state->mode = State::Mode::Editing;
}

void Recordset::addNew() {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    state->needTable();
    state->current.assign(size_t(state->columns.names.size()), Value());
    // Makes an unset Boolean read as false instead of null. It isn't flagged as changed, so the
    // insert still leaves it to the column's default.
    for (qsizetype i = 0; i < state->columns.types.size(); ++i)
        if (state->columns.types[i].type == ColumnType::Boolean) state->current[size_t(i)] = false;
    state->changed.assign(state->current.size(), false);
    // place stays where it was until insert() moves it, so a move before update() simply gives up
    // the new row.
    state->mode = State::Mode::Adding;
}

void Recordset::update() {
    if (!state || state->mode == State::Mode::Reading)
        throw DatabaseError(DatabaseError::NoCurrentRow, "edit() or addNew() comes first");
    if (state->mode == State::Mode::Adding) {
        state->insert();
    } else {
        state->store();
    }
    // Reached only if the write didn't throw. After an error the mode and the values remain, and
    // update() can be called again.
    state->mode = State::Mode::Reading;
}

bool Recordset::editing() const { return state && state->mode != State::Mode::Reading; }

void Recordset::remove() {
    if (!state) throw DatabaseError(DatabaseError::NoRecordset, "no recordset");
    state->needTable();
    state->needRow();
    // The id stays in ids, so place and count() don't shift; later moves pass over it because
    // fetch() finds no row.
    state->database.execute(u"DELETE FROM %1 WHERE rowid=?"_qs.arg(state->select.table),
                            {state->ids[size_t(state->place)]});
    state->mode = State::Mode::Reading;
}

bool storeRow(Recordset& found, const Columns& columns) {
    // Kept before the update, which puts the recordset on the added row and so makes eof() false.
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
