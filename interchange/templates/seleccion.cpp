/*
 * Builds the SQL conditions that choose a run's rows by day and by mark, with the values appended
 * in the order of their placeholders. The same condition asks a month's archive whether it has
 * tickets of a day. A row's day can come from either of two columns, and both the condition and
 * DiaDeFila allow for that.
 */
#include "interchange/templates/seleccion.h"

#include "database/archive/historico.h"
#include "interchange/marks/exportedrows.h"
#include "platform/files/paths.h"

QString Seleccion::condicion(const Catalogo& catalogo, Values& valores) const {
    QString sql = "1";
    if (porDias) {
        sql = u"%1>=? and %1<?"_qs.arg(catalogo.columnaDia);
        // The end is open, so that any hour of the last day counts: from the 3rd to the 5th means
        // >= 3rd and < 6th.
        valores << desde << hasta.addDays(1);
        if (!catalogo.columnaTextoDia.isEmpty()) {
            // The outer brackets keep this "or" apart from the conditions on the mark that are
            // added below.
            sql = u"(%1 or %2 is null and cdate(%3) between ? and ?)"_qs.arg(sql, catalogo.columnaDia,
                                                                             catalogo.columnaTextoDia);
            valores << desde << hasta;
        }
    }
    if (pendientes == Todas) return sql;
    // With days, "+" keeps the search on their index: a whole year may be pending.
    const QString marca = porDias ? "+reserv3" : "reserv3";
    // The second form takes "NO" and what sorts right behind it, such as "NO/"; "NO0" and "NO1"
    // are out.
    sql += pendientes == SinSI ? u" and (%1<'SI' or %1>'SI')"_qs.arg(marca)
                               : u" and %1>='NO' and %1<'NO0'"_qs.arg(marca);
    sql += " and instr(reserv3,?)=0";
    // Without a template any "/" in the mark rules the row out; with one, only that template's own
    // note does.
    valores << (plantilla.isEmpty() ? "/" : exportNote(plantilla));
    return sql;
}

QString VentasArchivadas(QDate dia, const QString& fichero) try {
    const QString mes = FicheroDelMes(dia);
    if (!isPlainFile(mes)) return {};
    Values valores;
    const QString condicion = Seleccion::deDias(dia, dia).condicion(CatalogoCabeceras(), valores);
    if (Database::open(mes, true).value("select 1 from cabecera where " + condicion, valores).isNull())
        return {};
    return u"Hay ventas del %1 en %2: %3 queda como está. Recupere ese mes en \"Informe historico\" y repita el día"_qs
        .arg(dia.toString(u"dd/MM/yyyy"), mes, fichero);
} catch (const DatabaseError& error) {
    // Such a month takes no late ticket, and must not hold up the days that are still here.
    if (!error.isOneOf({DatabaseError::Damaged, DatabaseError::NoTable})) throw;
    return {};
}

QString DiaDeFila(const Catalogo& catalogo) {
    const QString dia = u"substr(%1,1,10)"_qs.arg(catalogo.columnaDia);
    if (catalogo.columnaTextoDia.isEmpty()) return dia;
    // The substr of a null is null, so the text date steps in just where the day's column is
    // empty.
    return u"coalesce(%1,cdate(%2))"_qs.arg(dia, catalogo.columnaTextoDia);
}
