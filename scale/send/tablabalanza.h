#pragma once
#include "scale/link/conexion.h"

// What the scale is to hold under a code.
struct FilaEnvio {
    Value codigo;
    Columns valores;
    bool comoNueva = false;  // nothing stays of a row that is there: its other columns get what a new one has
};

// A table of the scale. It is read once, when its content is first asked for; then only rows that differ are
// written.
class TablaBalanza {
  public:
    // `clave`: the columns that a row is found by. Some scales have no unique keys: what is read is that of
    // the first row, and what is written goes to all. With `codigos` only the rows that have one of them in
    // the first key column.
    TablaBalanza(const char* tabla, const QList<const char*>& clave, std::optional<Values> codigos = {});

    const ServerRows& leidas() const;  // as they were
    bool tieneColumna(const char* columna) const { return leidas().hasColumn(QLatin1String(columna)); }
    bool contiene(const Values& clave) const;
    Value valor(const Values& clave, const char* columna) const;  // as it stands now; null without the row

    // Changes the row, or adds it with the columns of `soloNuevas`, unless it is like that already.
    void escribir(const Values& clave, const Columns& valores, const Columns& soloNuevas = {});
    // The same for rows with different codes, many in a statement. After an error some of them may be there.
    void escribir(const QList<FilaEnvio>& juntas);

  private:
    bool vale(const Values& clave, const ColumnValue& columna) const;  // the scale has it like that
    bool leidaCon(size_t lugar, const ColumnValue& columna) const;     // a row as it was read
    Columns demasComoNuevas(const Columns& valores) const;

    const char* const tabla;
    const QList<const char*> columnasClave;
    const std::optional<Values> codigos;
    mutable std::optional<ServerRows> filas;
    mutable QHash<QString, size_t> lugares;           // of the rows read, by their key
    mutable QHash<QString, QList<size_t>> repetidas;  // the further ones with the same
    QHash<QString, Columns> escritas;                 // what was written since
};

// Whether a column that holds `hay` need not be written: the scale keeps Windows-1252 texts.
bool yaVale(const Value& hay, const Value& nuevo);

// The values of a key as one text, to find rows by.
QString textoDeClave(const Values& clave);
