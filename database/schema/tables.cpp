/*
 * Turns the layout lists into usable tables: it expands column series, joins the lists, looks up
 * tables and columns by name, and creates them in a database. The joined list is built once, at
 * the first call of shopTables(), and is then shared by lookups, creation and the upgrade.
 * CrearTablas makes a whole new file, while CrearTabla makes one table from the columns that its
 * caller has chosen.
 */
#include "database/schema/tables.h"

#include "database/schema/columnwords.h"
#include "database/schema/largos.h"
#include "platform/data/series.h"

// Writes out the series in place, so the columns keep the order of the lines. {"RESERV{1..3}",
// Text()} becomes RESERV1, RESERV2 and RESERV3, three neighbouring columns of 255 characters that
// share one first value and one note.
ShopTable table(const QString& name, std::initializer_list<ColumnLine> lines, const QStringList& indexes,
                const QStringList& remadeWithout) {
    ShopTable made{name, {}, indexes, remadeWithout};
    for (const ColumnLine& line : lines)
        for (const QString& column : columnSeries(line.name))
            made.columns.append(
                {{column, line.kind.type, line.kind.size, line.kind.allowEmpty}, line.first, line.note});
    return made;
}

// The partial lists are function-local statics too, so they are built when first needed and do not
// depend on the order in which the source files are initialised. The joined list lives until the
// program ends, which keeps the references given out by shopTable valid.
const QList<ShopTable>& shopTables() {
    static const QList<ShopTable> all =
        articleTables() + masterDataTables() + ticketTables() + totalsTables();
    return all;
}

// Letter case is ignored, so the upgrade's "iva" finds the table declared as "IVA". An unknown
// name throws instead of returning an empty layout.
const ShopTable& shopTable(const QString& name) {
    for (const ShopTable& table : shopTables())
        if (table.name.compare(name, Qt::CaseInsensitive) == 0) return table;
    throw DatabaseError(DatabaseError::NoTable, u"no table of a shop: " + name);
}

// Answers from the layout, not from an open file: LargoColumna("VENDEDOR", "nombre") is 30, from
// Text(30) in vendedor. An unknown table throws NoTable from shopTable, an unknown column
// UnknownColumn.
int LargoColumna(const QString& tabla, const QString& columna) {
    // The three names bind by position to the members of ShopColumn, so they must follow its order
    // if a member is added or moved.
    for (const auto& [column, first, note] : shopTable(tabla).columns)
        if (column.name.compare(columna, Qt::CaseInsensitive) == 0) return column.size;
    throw DatabaseError(DatabaseError::UnknownColumn, u"no column of a shop: " + columna);
}

// Opens no transaction of its own; both CrearTablas and CompletarTabla call it inside one. The
// caller's list may be shorter than the table's layout. An index is made when its last column
// exists, so a list that holds that column must also hold the ones named before it: with
// "fecha,codigo", only codigo is looked for.
void CrearTabla(const Database& base, const ShopTable& table, const QList<Column>& columns) {
    base.createTable(table.name, columns);
    // The file of a month has fewer columns.
    for (const QString& index : table.indexes)
        if (const QStringList names = index.split(u','); base.hasColumn(table.name, names.last()))
            base.createIndex(table.name, names);
}

void CrearTablas(const Database& base) {
    // One transaction spans all tables and is committed after the last one, so a failure halfway
    // is not committed as a partly built shop.
    Transaction transaction(base);
    for (const ShopTable& table : shopTables()) {
        QList<Column> columns;
        // In a new file gtpend therefore starts with fecha and has no id. CompletarTabla, which
        // adds a whole absent table to an older file, passes such columns too.
        for (const ShopColumn& column : table.columns)
            if (column.note != ShopColumn::OnlyReplaced) columns.append(column.column);
        CrearTabla(base, table, columns);
    }
    transaction.commit();
}
