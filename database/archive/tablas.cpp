/*
 * Lists the tables that the archiver visits and turns a table and a period into SQL. filas() is
 * the centre: the move takes its condition and values, and the count and the search for months use
 * the same ones, so all three see the same rows. A table without a date column is copied whole and
 * yields no months.
 */
#include "database/archive/tablas.h"

namespace {

QString dia(const TablaHist& tabla) {
    // A date kept as text is converted before comparing; a real date column stays bare, so that an
    // index on it can serve.
    return tabla.fechaEscrita ? u"cdate(%1)"_qs.arg(tabla.fecha) : tabla.fecha;
}

Value preguntar(const Database& tienda, const QString& que, const TableRows& filas) {
    return tienda.value(u"select %1 from %2 where %3"_qs.arg(que, filas.table, filas.where), filas.values);
}

}  // namespace

// The purge (admin/purge/purga.cpp) leaves these tables alone after the archiver, and else deletes by the
// same dates.
QList<TablaHist> TablasHist(bool conVacuno) {
    // A ticket is known by what the scale gave it: its marks of export change afterwards.
    const QStringList tique = {"nume",   "fecha",  "hora",  "seccion", "balanza",
                               "vended", "typtic", "onoff", "d_fecha"};
    const QStringList linea = {"nume",   "date",    "hour",   "secc", "numbal", "vendor",
                               "typtic", "d_fecha", "numlin", "code", "amount"};
    // The ticket headers come first because the tables that travel with them refer back to an
    // earlier entry.
    QList<TablaHist> tablas = {
        {0, "cabecera", "D_FECHA", tique},
        {3, "gtarti", "FECHA", {"*"}, "cabecera"},
        {4, "gthora", "FECHA", {"*"}, "cabecera"},
        {5, "gtInfVen", "FECHA", {"*"}, "cabecera"},
        {6, "gtsecs", "FECHA", {"*"}, "cabecera"},
        {7, "gtvend", "FECHA", {"*"}, "cabecera"},
        {8, "tickets", "D_FECHA", linea, "cabecera"},
        {10, "cliente", ""},
    };
    if (conVacuno) tablas.append({.paso = 11, .nombre = "GTVacuno", .fecha = "FECHA", .fechaEscrita = true});
    return tablas;
}

Periodo Periodo::delMes(QDate mes) const {
    // `mes` must be the first of a month. For 15 January to 10 March, 1 January gives the 15th to
    // the 31st and 1 March gives the 1st to the 10th. A month outside the period gives a start
    // after its end, which matches no rows.
    return {std::max(primero, mes), std::min(ultimo, mes.addMonths(1).addDays(-1))};
}

QString TablaHist::seleccion(const Periodo& periodo) const {
    const QString todo = u"SELECT * FROM " + nombre;
    if (fecha.isEmpty()) return todo;
    constexpr QStringView literal = u"#MM/dd/yyyy#";
    return u"%1 WHERE %2%3>= %4 AND %2%3<= %5 ORDER BY %2"_qs.arg(
        todo, fecha, fechaEscrita ? u""_qs : u" "_qs, periodo.primero.toString(literal),
        periodo.ultimo.toString(literal));
}

TableRows TablaHist::filas(const Periodo& periodo) const {
    // The condition is "1" and not empty because preguntar() puts it straight after `where`. It
    // also makes copyTable() insert by column names, where a column that the target lacks can be
    // left out.
    if (fecha.isEmpty()) return {.table = nombre, .where = "1", .lacking = TableRows::Leave, .replace = true};
    // The end is the day after the last one, compared with `<`, so a ticket of 31 March at 23:59
    // still belongs to a period that ends that day.
    return {.table = nombre,
            .where = u"%1>=? and %1<?"_qs.arg(dia(*this)),
            .values = {periodo.primero, periodo.ultimo.addDays(1)},
            .lacking = TableRows::Add,
            .heldBy = identidad};
}

qint64 TablaHist::contar(const Database& tienda, const Periodo& periodo) const {
    return preguntar(tienda, "count(*)", filas(periodo)).whole();
}

// One look into the index for each month, however many rows it has.
QList<QDate> TablaHist::meses(const Database& tienda, const Periodo& periodo) const {
    QList<QDate> hallados;
    // Each turn asks for the earliest date left and goes on from the month after it. With rows in
    // January and March it finds January, then March from 1 February on, then null from 1 April
    // on, and stops.
    for (Periodo resto = periodo; !fecha.isEmpty(); resto.primero = hallados.last().addMonths(1)) {
        const Value primera = preguntar(tienda, u"min(%1)"_qs.arg(dia(*this)), filas(resto));
        if (primera.isNull()) break;
        hallados.append(QDate::fromString(primera.text().left(7), u"yyyy-MM"));
        // An invalid month could not move the start forward, so a date that can't be read ends the
        // search with an error.
        if (!hallados.last().isValid())
            throw DatabaseError(DatabaseError::NotANumber, u"fecha no válida: " + primera.text());
    }
    return hallados;
}
