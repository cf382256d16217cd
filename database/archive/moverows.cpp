/*
 * Copies or moves rows between two database files with SQL that runs inside the engine. For each
 * table, copyTable() matches the columns, empties the target if asked to and inserts the rows that
 * the target doesn't hold yet. copyRows() does this for a list of tables, and moveRows() adds the
 * deletes in the same transaction. groupRows() counts with the same test for held rows, so its
 * numbers can be used to plan a move.
 */
#include "database/archive/moverows.h"

#include "platform/data/scan.h"

namespace {

// "1" is true for each row, so the text can stand after any `where`.
QString condition(const TableRows& rows) { return rows.where.isEmpty() ? QString("1") : rows.where; }

// The quoted names of the columns that travel.
QStringList matchColumns(const Schema& from, const Schema& to, const TableRows& rows) {
    QStringList there, names;
    for (const Column& column : to.columns(rows.table)) there.append(column.name);
    for (Column column : from.columns(rows.table)) {
        const bool lacks = !there.contains(column.name, Qt::CaseInsensitive);
        if (lacks && rows.lacking == TableRows::Leave) continue;
        if (lacks && rows.lacking == TableRows::Refuse)
            throw DatabaseError(DatabaseError::UnknownColumn,
                                u"table %1 has no column named %2"_qs.arg(rows.table, column.name));
        // Rows already in the target have no value for a column added now, so it has to accept
        // null whatever the source says.
        column.allowEmpty = true;
        if (lacks)
            to.database.execute(
                u"alter table %1 add column %2"_qs.arg(to.table(rows.table), columnDefinition(column)));
        names.append(quotedName(column.name));
    }
    return names;
}

QString isHeld(const Schema& to, const TableRows& rows, const QStringList& columns) {
    QStringList equal;
    // "*" becomes all the travelling columns. The comparison uses `is`, since with `=` two nulls
    // would not count as equal and such a row would be stored again.
    for (const QString& column : rows.heldBy.contains(u"*") ? columns : rows.heldBy)
        equal.append(u"held.%1 is moved.%1"_qs.arg(quotedName(column)));
    return u"exists(select 1 from %1 held where %2)"_qs.arg(to.table(rows.table), equal.join(u" and "));
}

// The engine reads all rows before it stores one when a query looks at the table that it fills, so equal rows
// of the source don't hide each other.
QString notHeld(const Schema& to, const TableRows& rows, const QStringList& columns) {
    return rows.heldBy.isEmpty() ? QString() : u" and not " + isHeld(to, rows, columns);
}

bool isWholeTable(const Schema& from, const Schema& to, const TableRows& rows) {
    // `select *` goes by position, so the names must agree in order too. A mere difference in
    // upper and lower case already leads to the insert by column names.
    return rows.replace && rows.where.isEmpty() && rows.heldBy.isEmpty() && rows.instead.isEmpty() &&
           std::ranges::equal(from.columns(rows.table), to.columns(rows.table), {}, &Column::name,
                              &Column::name);
}

int copyTable(const Schema& from, const Schema& to, const TableRows& rows) {
    const QStringList columns = matchColumns(from, to, rows);
    // Emptying comes before the insert, so with `replace` the test for held rows finds nothing and
    // leaves nothing out.
    if (rows.replace) to.database.execute(u"delete from " + to.table(rows.table));
    // In just these words the engine copies the stored bytes, where rules and indexes are alike too.
    if (isWholeTable(from, to, rows))
        return to.database.execute(
            u"insert into %1 select * from %2"_qs.arg(to.table(rows.table), from.table(rows.table)));
    // Only the select side changes; the insert side keeps the names. With "0" in place of column
    // b, columns a,b are filled from a,0. The key must be spelled as in the source.
    QStringList sources = columns;
    for (const auto& [column, value] : rows.instead.asKeyValueRange())
        std::ranges::replace(sources, quotedName(column), value);
    // By way of the row ids: the condition can use an index, and no whole rows have to be sorted.
    const QString sql =
        u"insert into %1(%2) select %6 from %3 moved "
        "where rowid in (select rowid from %3 where %4)%5 order by rowid"_qs;
    // A single arg() call fills all the markers in one pass, so a percent sign inside a condition
    // is not taken for a marker.
    return to.database.execute(sql.arg(to.table(rows.table), columns.join(u','), from.table(rows.table),
                                       condition(rows), notHeld(to, rows, columns), sources.join(u',')),
                               rows.values);
}

}  // namespace

QList<int> copyRows(const Schema& from, const Schema& to, const QList<TableRows>& tables) {
    Transaction transaction(to.database);
    QList<int> stored;
    for (const TableRows& rows : tables) stored.append(copyTable(from, to, rows));
    transaction.commit();
    return stored;
}

QList<int> moveRows(const Schema& from, const Schema& to, const QList<TableRows>& tables) {
    // The transaction inside copyRows() joins this one, so copies and deletes take effect together
    // or not at all.
    Transaction transaction(to.database);
    const QList<int> stored = copyRows(from, to, tables);
    // Backwards, because a condition may look at a table earlier in the list: that one must still
    // have its rows when the later table is deleted from.
    for (auto rows = tables.rbegin(); rows != tables.rend(); ++rows)
        from.database.execute(u"delete from %1 where %2"_qs.arg(from.table(rows->table), condition(*rows)),
                              rows->values);
    transaction.commit();
    return stored;
}

QList<RowGroup> groupRows(const Schema& from, const Schema& to, const TableRows& rows, const QString& by) {
    // `exists` yields 1 or 0, so the sum counts the held rows: five rows of which the target has
    // two give 5 and 2. `heldBy` must name its columns here, as no list is passed that "*" could
    // stand for.
    const QString sql = u"select %1,count(*),sum(%2) from %3 moved where %4 group by 1"_qs.arg(
        by, isHeld(to, rows, {}), from.table(rows.table), condition(rows));
    QList<RowGroup> groups;
    for (const Values& group : Scan(from.database, sql, rows.values))
        groups.append({group[0].text(), group[1].whole(), group[2].whole()});
    return groups;
}

void copyQuery(const QString& sql, const Values& values, const Schema& to, const QString& table) {
    const QString made = to.table(table + u" new");  // the query may read the earlier table
    Transaction transaction(to.database);
    to.database.execute(u"create table %1 as %2"_qs.arg(made, sql), values);
    // The old table goes only after the query has run, since the query may read it.
    to.database.execute(u"drop table if exists " + to.table(table));
    to.database.execute(u"alter table %1 rename to %2"_qs.arg(made, quotedName(table)));
    transaction.commit();
}
