// Beef records. The trace follows every step, so that a record that fails shows how far it came.
#include "database/master/vacuno.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/formats/places.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

Value asRead(const QString& text) { return text; }
Value whole(const QString& text) { return strictWhole(text); }
Value decimal(const QString& text) { return strictNumber(text); }

constexpr Place places[] = {
    {"codigo", 1, 3, asRead},        {"identificador", 4, 20, asRead},
    {"codnacimiento", 24, 3, whole}, {"codcrianza", 27, 3, whole},
    {"codsacrificio", 30, 3, whole}, {"coddespiece", 33, 3, whole},
    {"codproduccion", 36, 3, whole}, {"rsisacrificio", 39, 20, asRead},
    {"rsidespiece", 59, 20, asRead}, {"categoria", 79, 5, whole},
    {"raza", 84, 5, whole},          {"lote", 89, 20, asRead},
    {"texto", 109, 25, asRead},      {"edad", 134, 3, whole},
    {"sexo", 137, 1, asRead},        {"peso", 138, 6, decimal},
    {"fecha_sac", 144, 6, asRead},   {"fecha_nac", 150, 6, asRead},
    {"fecha_des", 156, 6, asRead},
};

// The order of writing, and what the trace says after each pair.
constexpr struct {
    const char* columns[2];
    const char* checkpoint;
} steps[] = {
    {{"codigo", "identificador"}, "1.2"},
    {{"codnacimiento", "codcrianza"}, "1.3"},
    {{"codsacrificio", "coddespiece"}, "1.4"},
    {{"codproduccion", "rsisacrificio"}, "1.5"},
    {{"rsidespiece", "categoria"}, "1.6"},
    {{"raza", "edad"}, "1.7"},
    {{"sexo", "peso"}, "1.8"},
    {{"texto", "lote"}, "1.9"},
    {{"fecha_nac", "fecha_sac"}, "2.0"},
    {{"fecha_des", "tranficha"}, "2.1"},
};

// ddmmyy
Value day(const QString& text) {
    const auto part = [&](int start) { return strictWhole(cut(text, start, 2)); };
    return rolledDate(part(1), part(3), fullYear(part(5)));
}

Value storedForm(const Columns& record, const char* column) {
    const QLatin1String name(column);
    if (name == u"tranficha") return "";
    const Value value = valueOf(record, column);
    if (name == u"codigo") return plainNumber(value.number());
    if (name == u"sexo" && isBlank(value.text())) return 0;
    return name.startsWith(u"fecha") ? readPlace({column, 1, 6, day}, value.text()) : value;
}

void storeRecord(const Database& shop, const QString& line) {
    Columns record;
    for (const Place& place : places) {
        record.append({place.column, readPlace(place, line)});
        EscribirTraza(record.last().value.text());
    }
    EscribirTraza("Código:" + valueOf(record, "codigo").text());
    EscribirTraza("Texto:" + valueOf(record, "texto").text());
    EscribirTraza("Fecha_Des:" + valueOf(record, "fecha_des").text());

    Recordset row = FichaVacunoViva(shop, valueOf(record, "codigo").number());
    row.eof() ? row.addNew() : row.edit();
    EscribirTraza("1.1");
    for (const auto& step : steps) {
        for (const char* column : step.columns) row[column] = storedForm(record, column);
        EscribirTraza(step.checkpoint);
    }
    row["modificado"] = true;
    row.update();
}

void readBeef(ImportRun& run) {
    if (isBlank(run.settings.PathFile)) {
        EstadoImport.Ajustes.PathFile = programFolder();
        run.readInstead(besideProgram(run.name()));
    }
    run.needFile();
    const FileLines file = run.readLines();
    EscribirTraza("Fichero:" + run.path());
    for (const QString& line : file.lines) EscribirTraza(line);
    run.openShop();
    EscribirTraza(u"Registros:%1"_qs.arg(file.lines.size()));
    constexpr int lastEnd = 161;  // none of its fields may lack
    storeFixedLines(run, file, wholeLength(file.lines, places, lastEnd),
                    [&](const QString& line) { storeRecord(run.shop, line); });
}

}  // namespace

const ImportFormat beefFormat{"fichas.dat", "FICHAS.DAT", "fichas.dat", readBeef};
