/*
 * Builds the empty database of an archived month from the shop's own table definitions.
 * monthColumns adapts the columns of each table, and CrearBaseHist creates the tables in one
 * transaction while buildDatabase makes the file.
 */
#include "database/create/basehistorico.h"

#include "database/schema/tables.h"
#include "platform/data/filecare.h"

namespace {

constexpr const char* monthTables[] = {"cabecera", "tickets", "gtsecs",   "gtvend", "gtarti",
                                       "gtInfVen", "gthora",  "GTVacuno", "Cliente"};
constexpr int customerColumns = 6;  // code, name and the four lines of data

QList<Column> monthColumns(const ShopTable& table) {
    QList<Column> columns;
    for (const ShopColumn& line : table.columns) {
        Column column = line.column;
        column.allowEmpty = true;
        if (table.name == u"gthora" && column.name == u"HORA") column.type = ColumnType::Text;
        columns.append(column);
    }
    // The cut goes by position: these six columns must stay the first ones of the shop's customer
    // table.
    return table.name == u"Cliente" ? columns.first(customerColumns) : columns;
}

}  // namespace

void CrearBaseHist(const QString& ruta, bool conVacuno) {
    buildDatabase(ruta, [&](const Database& month) {
        Transaction transaction(month);
        for (const QString name : monthTables) {
            const ShopTable& table = shopTable(name);
            // The table GTVacuno is created just on request.
            if (conVacuno || table.name != u"GTVacuno") CrearTabla(month, table, monthColumns(table));
        }
        transaction.commit();
    });
}
