/*
 * Keeps a copy of one table of the scale, to write only what differs. leidas() reads it at the
 * first question and indexes the rows by the text of their key; `escritas` lies over that copy
 * with what was written since, and valor() looks there first. Writing a single row adds to
 * `escritas`, while writing many drops the copy before the first statement, so that the next
 * question reads the table again.
 */
#include "scale/send/tablabalanza.h"

#include <functional>

#include "platform/text/codepage.h"

namespace {

// An article may stand there once for each of its counters or PLUs, which must stay different. Those of the
// shop go to one row together: to the one on that counter, else to the one with that PLU.
bool esDeUnaFila(const ColumnValue& columna) {
    return !qstricmp(columna.name, "counter") || !qstricmp(columna.name, "plu");
}

}  // namespace

bool yaVale(const Value& hay, const Value& nuevo) {
    if (hay == nuevo) return true;
    // Null differs from an empty text, and is written over it or by it.
    if (hay.isNull() || nuevo.isNull()) return false;
    // The new text is compared in the form that the scale can keep. A character outside its code
    // page would otherwise make the row look changed at each send.
    return hay.text() == fromAnsi(toAnsi(nuevo.text()));
}

TablaBalanza::TablaBalanza(const char* tabla, const QList<const char*>& clave, std::optional<Values> codigos)
    : tabla(tabla), columnasClave(clave), codigos(std::move(codigos)) {}

const ServerRows& TablaBalanza::leidas() const {
    if (filas) return *filas;
    QString sql = "select * from " + QLatin1String(tabla);
    // Only the first key column limits what is read; rows with other values in the further key
    // columns come along.
    if (codigos) sql += u" where %1 in (%2)"_qs.arg(columnasClave[0], valueMarks(codigos->size()));
    filas = ConexionBalanza.query(sql, codigos.value_or(Values()));
    for (size_t i = 0; i < filas->size(); ++i) {
        Values clave;
        for (const char* columna : columnasClave) clave += (*filas)[i][columna];
        const QString junta = textoDeClave(clave);
        // With the same key in rows 0, 4 and 7, `lugares` holds 0 and `repetidas` 4 and 7.
        if (lugares.contains(junta)) {
            repetidas[junta] += i;
        } else {
            lugares.insert(junta, i);
        }
    }
    return *filas;
}

bool TablaBalanza::contiene(const Values& clave) const {
    leidas();
    const QString junta = textoDeClave(clave);
    // A row inserted since the reading is known only to `escritas`.
    return lugares.contains(junta) || escritas.contains(junta);
}

Value TablaBalanza::valor(const Values& clave, const char* columna) const {
    leidas();
    const QString junta = textoDeClave(clave);
    // The newest values stand first in the list, so the first hit is the current one.
    for (const auto& [nombre, valor] : escritas.value(junta))
        if (qstricmp(nombre, columna) == 0) return valor;
    const auto lugar = lugares.constFind(junta);
    return lugar == lugares.cend() ? Value() : (*filas)[*lugar][columna];
}

bool TablaBalanza::leidaCon(size_t lugar, const ColumnValue& columna) const {
    return yaVale((*filas)[lugar][columna.name], columna.value);
}

bool TablaBalanza::vale(const Values& clave, const ColumnValue& columna) const {
    const auto igual = [&](size_t lugar) { return leidaCon(lugar, columna); };
    // An update goes to all rows with the key, so it can be spared only if the repeated ones have
    // the value as well.
    return yaVale(valor(clave, columna.name), columna.value) &&
           (repetidas.isEmpty() || std::ranges::all_of(repetidas.value(textoDeClave(clave)), igual));
}

void TablaBalanza::escribir(const Values& clave, const Columns& dados, const Columns& soloNuevas) {
    Columns columnas;
    for (qsizetype i = 0; i < clave.size(); ++i) columnas.append({columnasClave[i], clave[i]});
    const bool nueva = !contiene(clave);
    const Columns valores = ConexionBalanza.fitting(tabla, dados);
    if (nueva) {
        ConexionBalanza.insert(tabla, {columnas + dados + soloNuevas});
    } else {
        const auto igual = [&](const auto& columna) { return vale(clave, columna); };
        // Also leaves when there are no columns to write: a row that exists then stays as it is,
        // and `soloNuevas` is ignored.
        if (std::all_of(valores.begin(), valores.end(), igual)) return;
        ConexionBalanza.update(tabla, columnas, valores);
    }
    // Reached only if the statement didn't throw. New values go in front of older ones: after
    // percent 8 and then 10 the list has 10 first, and valor() gives 10.
    escritas.insert(textoDeClave(clave),
                    nueva ? valores + soloNuevas : valores + escritas.value(textoDeClave(clave)));
}

void TablaBalanza::escribir(const QList<FilaEnvio>& juntas) {
    QList<Columns> altas, cambios;
    QList<std::pair<Columns, Columns>> propias;  // of one row each
    for (const auto& [codigo, dados, comoNueva] : juntas) {
        const Columns clave{{columnasClave[0], codigo}};
        // The codes must differ from each other: `altas` isn't searched, so a new code given twice
        // would be added twice.
        if (!contiene({codigo})) {
            altas += clave + dados;
            continue;
        }
        Columns valores = ConexionBalanza.fitting(tabla, dados);
        // What a new row would have in the columns not given is compared and written like the
        // given ones.
        if (comoNueva) valores += demasComoNuevas(dados);
        const QString junta = textoDeClave({codigo});
        if (repetidas.contains(junta)) {
            // Counter and PLU are split off where a code has several rows, because the common
            // update would make them the same in all of these.
            Columns suyas = valores;
            suyas.removeIf(std::not_fn(esDeUnaFila));
            valores.removeIf(esDeUnaFila);
            const auto esEsta = [&](size_t lugar) {
                return std::ranges::all_of(suyas, [&](const auto& una) { return leidaCon(lugar, una); });
            };
            // If one of the rows has this counter and PLU already, or neither was given, no update
            // of its own is needed.
            if (std::ranges::none_of(repetidas[junta] + QList{lugares[junta]}, esEsta))
                propias.append({clave, suyas});
        }
        // Unlike the writing of a single row, only the columns that differ are sent.
        valores.removeIf([&](const ColumnValue& columna) { return vale({codigo}, columna); });
        if (!valores.isEmpty()) cambios += clave + valores;
    }
    filas.reset();  // also where an error leaves some of them written
    lugares.clear();
    repetidas.clear();
    escritas.clear();
    ConexionBalanza.insert(tabla, altas);
    ConexionBalanza.update(tabla, cambios);
    // One statement for each code, after the columns common to its rows.
    for (const auto& [clave, suyas] : propias) ConexionBalanza.update(tabla, clave, suyas, true);
}

// Every column that isn't told, as a new row has it.
Columns TablaBalanza::demasComoNuevas(const Columns& valores) const {
    const QStringList nuestras = ConexionBalanza.names.columnNames(tabla);
    Columns demas;
    for (const auto& [nombre, columna] : ConexionBalanza.columnsOf(tabla)) {
        const auto es = [&](const char* otro) { return !qstricmp(nombre, otro); };
        // A column that takes no null and has no initial value is left out, as there is nothing to
        // reset it to; so are the key and the columns given.
        if (nuestras.contains(QLatin1String(nombre)) && (columna.takesNull || !columna.initial.isNull()) &&
            std::ranges::none_of(columnasClave, es) && std::ranges::none_of(valores, es, &ColumnValue::name))
            demas.append({nombre, columna.initial});
    }
    return demas;
}

QString textoDeClave(const Values& clave) {
    QString junta;
    // The bar after each value keeps keys apart: 1 and 23 give "1|23|", 12 and 3 give "12|3|".
    for (const Value& valor : clave) junta += valor.text() + u'|';
    return junta;
}
