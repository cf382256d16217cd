/*
 * Turns a choice of tickets into an SQL condition with its bound values, and reads what there is
 * to choose from. A day goes by `d_fecha` where that is 1900 or later and by `cdate(fecha)`
 * elsewhere; the list of days and the condition must keep this split alike. Values are bound by
 * position, so each `?` that joins a condition needs its value appended in the same order.
 */
#include "reports/query/filtro.h"

#include <set>

#include "core/texts/textos.h"
#include "database/archive/consultada.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"

namespace {

// Rows without `d_fecha` go by their written date. Each alternative is one that the index can answer.
const QStringList sinDia{"d_fecha is null", "d_fecha<'1900-01-01'"};

// The first text met for a day wins, as `emplace` leaves an existing entry alone, so dated rows go
// before those known by their written date. A null `primero` sorts before every valid day and lets
// all in.
DiasTiquets leerDias(const Database& base, const QString& tabla, QDate primero) {
    DiasTiquets dias;
    const auto leer = [&](const QString& sql, const Values& valores) {
        for (const Values& fila : Scan(base, sql.arg(tabla), valores))
            if (const QDate dia = fila[0].date(); dia.isValid() && dia >= primero)
                dias.emplace(dia, fila[1].text());
    };
    leer("select d_fecha,fecha from %1 where d_fecha>=? group by d_fecha",
         {std::max(primero, QDate(1900, 1, 1))});
    leer("select distinct cdate(fecha),fecha from %1 where " + sinDia.join(u" or "), {});
    return dias;
}

// Number first, then text; of two values alike in both, a null comes last.
struct Ascendente {
    bool operator()(const Value& a, const Value& b) const {
        if (a == b) return false;
        return std::tuple(a.number(), a.text(), a.isNull()) < std::tuple(b.number(), b.text(), b.isNull());
    }
};

}  // namespace

// `is not` keeps rows whose `typtic` is null, which `<>` would drop. `FiltroTiquets::tipo` is an
// index into this table, so moving an entry changes what a number selects.
std::span<const TipoFiltro> TiposFiltro() {
    // Discarded tickets are listed only when they are asked for.
    static const TipoFiltro tipos[] = {
        {Txt::Todos, "typtic is not '12'"},
        {Txt::Venta, "typtic in ('1','4')"},
        {"Fact.", "typtic in ('7','8')"},
        {Txt::Envasado, "typtic in ('2','5')"},
        {Txt::Autoservicio, "typtic in ('3','6')"},
        {Txt::Descartados, "typtic='12'"},
        {Txt::Efectivo, "ifnull(tipoPago,0)=0 and typtic is not '12'"},
        {Txt::Tarjeta, "tipoPago=1 and typtic is not '12'"},
        {Txt::Cheque, "tipoPago=2 and typtic is not '12'"},
        {"Recar.", "typtic='13'"},
        {"Cancel.", "typtic='14'"},
        {"Order", "tipoPago=12 and typtic is not '12'"},
    };
    return tipos;
}

// `hasta` counts as a whole day: 1 March to 1 March becomes `>=` 1 March and `<` 2 March. With one
// end open, 1900 or 9999 stands in for it; with both open, rows without a usable day pass too.
Condicion CondicionDeDias(QDate desde, QDate hasta) {
    if (desde.isNull() && hasta.isNull()) return {"1", {}};
    const Values limites{std::max(desde, QDate(1900, 1, 1)),
                         hasta.isNull() ? QDate(9999, 12, 31) : hasta.addDays(1)};
    Condicion dias{"d_fecha>=? and d_fecha<?", limites};
    for (const QString& falta : sinDia) {
        dias.sql += " or " + falta + " and cdate(fecha)>=? and cdate(fecha)<?";
        dias.valores += limites;
    }
    // `and` binds tighter than `or`: without the brackets, conditions added later would hold for
    // the last alternative only.
    dias.sql = '(' + dias.sql + ')';
    return dias;
}

Condicion CondicionDe(const FiltroTiquets& filtro) {
    Condicion todas = CondicionDeDias(filtro.desde, filtro.hasta);
    todas.sql += u" and "_qs + TiposFiltro()[size_t(filtro.tipo)].condicion;
    for (const auto& [columna, valor] : {std::pair{"seccion", filtro.seccion},
                                         {"balanza", filtro.balanza},
                                         {"codcli", filtro.cliente},
                                         {"vended", filtro.vendedor}}) {
        if (!valor) continue;
        // `is` also finds the rows of a chosen null, for which `=` matches none.
        todas.sql += u" and %1 is ?"_qs.arg(columna);
        todas.valores += *valor;
    }
    return todas;
}

OpcionesFiltro LeerOpcionesFiltro() {
    const Database base = Database::open(BaseConsultada());
    const QString tabla = "cabecera" + SufijoTabla(base);
    // One pass over the table for all four; comparing bytes is the quicker way to tell them apart.
    std::set<Value, Ascendente> distintos[4];
    for (const Values& fila : Scan(base,
                                   "select distinct seccion collate binary,balanza,codcli collate binary,"
                                   "vended collate binary from " +
                                       tabla))
        for (int i = 0; i < 4; ++i) distintos[i].insert(fila[i]);
    const auto lista = [&](int i) { return Values(distintos[i].begin(), distintos[i].end()); };
    return {lista(0), lista(1), lista(2), lista(3), leerDias(base, tabla, {})};
}

DiasTiquets DiasDesde(QDate primero) {
    return leerDias(Database::open(BaseConsultada()), "cabecera", primero);
}

QString SufijoTabla(const Database& base) {
    const bool propias =
        hasMarker("merlida.cfg") && base.hasTable("cabeceraKD40") && base.hasTable("ticketsKD40");
    return propias ? "KD40" : "";
}
