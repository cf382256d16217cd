// Countries of origin and beef traceability records.
#include "core/shop/tienda.h"
#include "database/master/vacuno.h"
#include "interchange/exchange/procesador.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

// Columns of a record and their fields.
struct ColumnField {
    const char* column;
    Campo field;
};

constexpr ColumnField beefNumbers[] = {
    {"categoria", {26, 1}},     {"edad", {27, 2}},          {"raza", {29, 1}},
    {"codcrianza", {57, 3}},    {"coddespiece", {60, 3}},   {"codnacimiento", {63, 3}},
    {"codproduccion", {66, 3}}, {"codsacrificio", {69, 3}},
};
constexpr ColumnField beefTexts[] = {
    {"identificador", {6, 20}},   {"lote", {31, 20}},   {"rsidespiece", {96, 20}},
    {"rsisacrificio", {116, 20}}, {"texto", {141, 20}},
};
constexpr ColumnField beefDates[] = {{"fecha_sac", {72, 8}}, {"fecha_nac", {80, 8}}, {"fecha_des", {88, 8}}};

// "yy.mm.dd", whatever separates them.
QDate dateIn(const QString& line, Campo field) {
    // Only the start of the field counts, its width is not used. For {72, 8} the year is read at
    // 72, the month at 75 and the day at 78, two places each. A part that isn't a number throws
    // LineaErronea and so refuses the whole line.
    const int year = entero(line, {field.desde, 2}), month = entero(line, {field.desde + 3, 2}),
              day = entero(line, {field.desde + 6, 2});
    return rolledDate(day, month, fullYear(year));
}

// Rows marked as deleted are not found. A country that comes back after its deletion therefore
// gets a new row, and the old one stays as it is.
Recordset liveCountry(const LineaEntrada& linea) {
    return linea.tienda.query("select * from paises where codigo=? and borrado=0",
                              {numero(linea.texto, {3, 3})});
}

// The row is only marked, and its cleared `tran_pais` goes with the mark. A code without a live
// row refuses the line.
bool deleteCountry(LineaEntrada& linea) {
    Recordset row = liveCountry(linea);
    if (row.eof()) return false;
    storeRow(row, {{"borrado", true}, {"tran_pais", " "}});
    return true;
}

bool saveCountry(LineaEntrada& linea) {
    const QString name = texto(linea.texto, {6, 20});
    Recordset row = liveCountry(linea);
    const bool isNew = row.eof();
    Columns columns{{"codigo", numero(linea.texto, {3, 3})}, {"nombre", name}, {"borrado", false}};
    // The flags are touched only for a new country or another name, blanks around it aside.
    // Importing the same file twice thus leaves `tran_pais` as it was. `isNew` has to be asked
    // first, since without a row there is no name to compare. A new country gets `modificado`
    // false, a renamed one true.
    if (isNew || trimBlanks(row["nombre"].text()) != trimBlanks(name))
        columns += Columns{{"modificado", !isNew}, {"tran_pais", " "}};
    storeRow(row, columns);
    return true;
}

int beefCode(const LineaEntrada& linea) { return numero(linea.texto, {3, 3}); }

Recordset liveBeef(const LineaEntrada& linea) { return FichaVacunoViva(linea.tienda, beefCode(linea)); }

bool deleteBeef(LineaEntrada& linea) {
    Recordset row = liveBeef(linea);
    if (row.eof()) return false;
    storeRow(row, {{"borrado", true}, {"tranficha", " "}});
    return true;
}

// Unlike a country, a beef record is not compared with what is stored: each line writes all
// columns and resets `tranficha`, even when nothing has changed.
bool saveBeef(LineaEntrada& linea) {
    Recordset row = liveBeef(linea);
    // `sexo` and `peso` are not read from the line and are set to 0 each time, also in a record
    // that exists.
    Columns columns{{"codigo", QString::number(beefCode(linea))},
                    {"modificado", true},
                    {"sexo", 0},
                    {"peso", 0},
                    {"tranficha", " "},
                    {"borrado", false}};
    // A number field without a number gives 0 and the line goes on; only the dates below are
    // strict.
    for (const auto& [column, field] : beefNumbers) columns.append({column, numero(linea.texto, field)});
    for (const auto& [column, field] : beefTexts) columns.append({column, texto(linea.texto, field)});
    // A wrong date throws here, before storeRow, so a refused line leaves the record untouched.
    for (const auto& [column, field] : beefDates) columns.append({column, dateIn(linea.texto, field)});
    storeRow(row, columns);
    return true;
}

}  // namespace

// clang-format off
const Procesador ImportarGlobalDatPaises{ListasGlobalDat::Paises, LetraPropia, {
    {"1", "  - Land. ", "  - Land. ", deleteCountry},
    {"0", "  + Land. ", "  + Land. ", saveCountry}}};
// The pass for `1` goes over the whole list before the one for `0`. If a file both deletes and
// brings card 5, the live record is marked first and a new one is stored after it, whichever line
// came first. The same holds for the countries.
const Procesador ImportarGlobalDatFichasVacuno{ListasGlobalDat::FichasVacuno, LetraPropia, {
    {"1", "  - Card. ", "  - Card. ", deleteBeef},
    {"0", "  + Card. ", "  + Card. ", saveBeef}}};
// clang-format on
