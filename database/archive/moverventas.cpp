/*
 * Moves tickets and their totals in one transaction, deciding day by day how the totals are
 * matched. The ticket headers are first counted per day in both files. Each table of totals is
 * then split into three parts that don't overlap, all parts go through moveRows() in one call, and
 * their counts are added up again per table.
 */
#include "database/archive/moverventas.h"

namespace {

bool esDeTotales(const TableRows& tabla) { return tabla.heldBy.contains(u"*"); }

TableRows deDias(TableRows filas, const char* estaEn, const QStringList& dias, const QStringList& heldBy) {
    // A null date becomes '': against a filled list, null would satisfy neither `in` nor `not in`,
    // and the row would be moved by no part.
    const QString dia = u"ifnull(substr(fecha,1,10),'') %1 (select value from json_each(?))"_qs.arg(estaEn);
    filas.where = filas.where.isEmpty() ? dia : filas.where + u" and " + dia;
    // The days travel as one JSON text, such as ["2026-03-01","2026-03-02"]. It is added last
    // because its placeholder stands behind those of the earlier condition.
    filas.values += QString(dias.isEmpty() ? u"[]"_qs : u"[\"%1\"]"_qs.arg(dias.join(u"\",\"")));
    filas.heldBy = heldBy;
    return filas;
}

}  // namespace

QList<int> MoverVentas(const Schema& de, const Schema& a, const QList<TableRows>& tablas) {
    Transaction todo(a.database);
    QStringList nuevos, repetidos;
    for (const TableRows& tabla : tablas) {
        if (tabla.table.compare(u"cabecera", Qt::CaseInsensitive) != 0) continue;
        for (const RowGroup& dia : groupRows(de, a, tabla, "substr(d_fecha,1,10)")) {
            // With four tickets on a day, none held makes it new and four held make it repeated.
            // One to three put it in neither list, so the `not in` part below takes it.
            if (dia.held == 0) nuevos += dia.name;
            if (dia.held == dia.rows) repetidos += dia.name;
        }
    }
    QList<TableRows> filas;
    for (const TableRows& tabla : tablas) {
        if (!esDeTotales(tabla)) {
            filas += tabla;
            continue;
        }
        filas += deDias(tabla, "in", nuevos, {});
        filas += deDias(tabla, "in", repetidos, {"fecha"});
        filas += deDias(tabla, "not in", nuevos + repetidos, tabla.heldBy);
    }
    const QList<int> partes = moveRows(de, a, filas);
    todo.commit();
    QList<int> guardadas;  // a table of totals has gone in several parts
    for (qsizetype i = 0; i < filas.size(); ++i) {
        // Parts of one table are neighbours, so a change of name starts the next sum: parts of 5,
        // 0 and 2 rows become 7.
        if (i == 0 || filas[i].table != filas[i - 1].table) guardadas += 0;
        guardadas.last() += partes[i];
    }
    return guardadas;
}
