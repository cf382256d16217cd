/*
 * Moves the ticket lines between an array and the `trade` row, where line i belongs to columns[i]
 * in both directions.
 */
#include "unreferenced/dialogs/datostique.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"

namespace {

constexpr std::array columns{"company", "name",    "address",     "quarter",
                             "web",     "shopweb", "description", "slogan"};
// A line added on one side only stops the build instead of shifting texts into wrong columns.
static_assert(columns.size() == std::tuple_size_v<DatosTique>);

}  // namespace

DatosTique LeerDatosTique() {
    DatosTique lines;
    Recordset row = Tienda().query("select * from trade");
    // Without a row the loop ends at once and the lines stay empty.
    for (size_t i = 0; i < lines.size() && !row.eof(); ++i) lines[i] = trimBlanks(row[columns[i]].text());
    return lines;
}

void GuardarDatosTique(const DatosTique& datos) {
    Columns values;
    for (size_t i = 0; i < datos.size(); ++i) values.append({columns[i], trimBlanks(datos[i])});
    storeTogether([&](const Database& shop) {
        Recordset row = shop.query("select * from trade");
        storeRow(row, values);
    });
}
