/*
 * Reads, stores and deletes the rows of `fichavacuno`, each of which serves two records: the
 * animal's data and its forty text lines. Each store writes its own columns and the common ones of
 * `keyColumns`, leaving the other record's as they were, so the two may be stored in either order;
 * the animal's identifier is common and the last store decides it. Stores look only for a live
 * row, while the texts and the deletion also accept a deleted one.
 */
#include "database/master/vacuno.h"

#include "database/master/numeros.h"

namespace {

// In the order of `RegFichaVacuno::paises`: reading and storing step through both together, so a
// change of order or number here needs the same there.
constexpr struct {
    const char *code, *name;
} countryColumns[] = {
    {"codnacimiento", "valorpnacimiento"},
    {"codcrianza", "valorpcrianza"},
    {"codsacrificio", "valorpsacrificio"},
    {"coddespiece", "valorpdespiece"},
};

// Two digits, counted from zero: the forty lines are `texto00` to `texto39`.
QString lineColumn(int line) { return QString::asprintf("texto%02d", line); }

// `codigo` is text and is compared by value, so "007" is found as 7. `borrado<>0` takes both 1 and
// -1 as deleted; a null there matches neither search.
Recordset rowsOf(const Database& shop, double number, bool deleted) {
    return shop.query("select * from fichavacuno where val(codigo)=? and (borrado<>0)=? order by rowid",
                      {number, int(deleted)});
}

Recordset liveOrDeleted(const Database& shop, int number) {
    Recordset live = rowsOf(shop, number, false);
    return live.eof() ? rowsOf(shop, number, true) : std::move(live);
}

// Clears `borrado` and blanks `tranficha` on each store, along with the mark for the next send.
Columns keyColumns(int number, const QString& animal) {
    return {{"codigo", QString::number(number)},
            {"identificador", animal},
            {"modificado", true},
            {"borrado", false},
            {"tranficha", " "}};
}

}  // namespace

Recordset FichaVacunoViva(const Database& shop, double numero) { return rowsOf(shop, numero, false); }

QList<int> NumerosFichasVacuno() {
    return numbersOf("select codigo from fichavacuno where borrado=0 order by rowid");
}

std::optional<RegFichaVacuno> LeerFichaVacuno(int numero) {
    Recordset row = FichaVacunoViva(Tienda(), numero);
    if (row.eof()) return {};
    RegFichaVacuno record;
    record.identificador = row["identificador"].text();
    record.rsisacrificio = row["rsisacrificio"].text();
    record.rsidespiece = row["rsidespiece"].text();
    record.lote = row["lote"].text();
    // The pointer moves on once per pair of columns. A null code leaves `codigo` empty, distinct
    // from a stored 0.
    for (PaisDeFicha* country = record.paises; const auto& [code, name] : countryColumns) {
        if (!row[code].isNull()) country->codigo = int(row[code].whole());
        country++->nombre = row[name].text();
    }
    // An empty or unreadable date keeps the record's default, 1 January 2000.
    if (const QDate day = row["fecha_nac"].date(); day.isValid()) record.fecha_nac = day;
    if (const QDate day = row["fecha_sac"].date(); day.isValid()) record.fecha_sac = day;
    return record;
}

std::optional<RegTextosVacuno> LeerTextosVacuno(int numero) {
    Recordset row = liveOrDeleted(Tienda(), numero);
    if (row.eof()) return {};
    RegTextosVacuno texts;
    texts.identificador = row["identificador"].text();
    for (int i = 0; QString & line : texts.lineas) line = row[lineColumn(i++)].text();
    return texts;
}

bool GuardarFichaVacuno(int numero, const RegFichaVacuno& ficha) {
    return storeTogether([&](const Database& shop) {
        Recordset found = FichaVacunoViva(shop, numero);
        Columns columns = keyColumns(numero, ficha.identificador);
        columns += Columns{{"rsisacrificio", ficha.rsisacrificio},
                           {"rsidespiece", ficha.rsidespiece},
                           {"lote", ficha.lote},
                           {"fecha_nac", ficha.fecha_nac},
                           {"fecha_sac", ficha.fecha_sac}};
        for (const PaisDeFicha* country = ficha.paises; const auto& [code, name] : countryColumns) {
            // A missing code is stored as 0, so it is read back as 0 and no longer as empty.
            columns += Columns{{code, country->codigo.value_or(0)}, {name, country->nombre}};
            ++country;
        }
        return storeRow(found, columns);
    });
}

bool GuardarTextosVacuno(int numero, const RegTextosVacuno& textos) {
    return storeTogether([&](const Database& shop) {
        // If only a deleted row exists, a new one is added beside it, even though
        // `LeerTextosVacuno` may have taken the texts from the deleted one.
        Recordset row = FichaVacunoViva(shop, numero);
        // Noted before the row is opened for writing, since the result must tell what the query
        // found.
        const bool isNew = row.eof();
        isNew ? row.addNew() : row.edit();
        for (const auto& [name, value] : keyColumns(numero, textos.identificador)) row[name] = value;
        for (int i = 0; const QString& line : textos.lineas) row[lineColumn(i++)] = line;
        row.update();
        return isNew;
    });
}

bool FichaVacunoEnUso(int numero) {
    // Articles hold the number plus one: the row stored as 7 is in use if a live article has 8 in
    // `nutri`.
    return Tienda().value("select 1 from articulo where nutri=? and borrado=0", {numero + 1}).isTrue();
}

bool BorrarFichaVacuno(int numero) {
    return storeTogether([&](const Database& shop) {
        // A row that is already deleted is found as well, marked again and answered with true;
        // false is left for a number without any row.
        Recordset found = liveOrDeleted(shop, numero);
        if (found.eof()) return false;
        storeRow(found, {{"borrado", true}, {"tranficha", " "}});
        return true;
    });
}
