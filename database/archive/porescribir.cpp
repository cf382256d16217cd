/*
 * Keeps a table in the shop of the days whose tickets have still to be written out. Whether that
 * table exists is the switch: without it the other functions return at once. A sale puts its day
 * in with no notes, each template that writes the day appends its note, and the query lists the
 * days where a given note is absent. Days already told of are dropped on a later date.
 */
#include "database/archive/porescribir.h"

#include "database/archive/historico.h"
#include "platform/files/paths.h"

namespace {

const QString tabla = "porescribir";

bool quedanVentas(const Database& tienda, QDate dia) {
    // A day without tickets in the shop still counts while its month's file exists, as they may
    // lie there.
    return isPlainFile(FicheroDelMes(dia)) ||
           !tienda.value("select 1 from cabecera where d_fecha>=? and d_fecha<?", {dia, dia.addDays(1)})
                .isNull();
}

}  // namespace

void SeguirDiasPorEscribir(const Database& tienda, bool seguir) {
    if (tienda.hasTable(tabla) == seguir) return;
    if (!seguir) return tienda.dropTable(tabla);
    tienda.createTable(tabla, {{"dia", ColumnType::DateTime},
                               {"anulados", ColumnType::Boolean},
                               {"escritas", ColumnType::Memo},
                               {"avisado", ColumnType::DateTime}});
}

void AnotarDiasVendidos(const Database& tienda, const std::set<DiaVendido>& dias) {
    if (!tienda.hasTable(tabla)) return;
    for (const auto& [dia, anulados] : dias) {
        // Replacing the row keeps one for each day and kind, and also empties `escritas` and
        // `avisado`: after a new ticket, every template has to write the day again.
        tienda.execute("delete from porescribir where dia=? and anulados=?", {dia, anulados});
        tienda.execute("insert into porescribir(dia,anulados,escritas) values(?,?,'')", {dia, anulados});
    }
}

void AnotarDiasEscritos(const Database& tienda, const QString& nota, QDate desde, QDate hasta) {
    if (!tienda.hasTable(tabla)) return;
    // The `instr` test keeps a note from being added twice. It looks for a part of the text, so no
    // note may be contained in another.
    tienda.execute(
        "update porescribir set escritas=escritas||?1"
        " where instr(escritas,?1)=0 and (?2 is null or dia between ?2 and ?3)",
        {nota, desde, hasta});
}

QList<QDate> DiasPorEscribir(const Database& tienda, QDate hoy, const QString& nota, bool deTiques) {
    QList<QDate> dias;
    if (!tienda.hasTable(tabla)) return dias;
    // A day may have a row for valid and one for cancelled tickets, hence `distinct`. Cancelled
    // ones count only with `deTiques`.
    for (Recordset& fila :
         tienda.query("select distinct dia from porescribir where dia<?1 and (avisado is null or "
                      "avisado>=?1) and instr(escritas,?2)=0 and (?3 or anulados=0) order by dia",
                      {hoy, nota, deTiques}))
        if (const QDate dia = fila[0].date(); quedanVentas(tienda, dia)) dias << dia;
    return dias;
}

void DarPorAvisados(const Database& tienda, QDate hoy) {
    if (!tienda.hasTable(tabla)) return;
    // Has to come before the update, which would renew the old stamps and leave nothing to delete.
    // Days told of on the 5th survive another run on the 5th and go on the 6th.
    tienda.execute("delete from porescribir where avisado<?", {hoy});
    tienda.execute("update porescribir set avisado=?1 where dia<?1", {hoy});
}
