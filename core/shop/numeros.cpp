/*
 * Lists numbers from the shop database, filtered by the user's counter. The queries go through
 * visibleRows(), which adds the filter and the order; NumerosSecciones() then joins rows, the
 * others take the first column as it is.
 */
#include "core/shop/numeros.h"

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"

namespace {

// The rows of `sql` whose counter the user may see.
Recordset visibleRows(const QString& sql, const QString& order, Values values = {}) {
    // The condition is appended with "and", so `sql` must already end in a where clause. A counter
    // of 0 lets all rows through. The two values go behind the caller's own, as their question
    // marks do.
    const int counter = MostradorUsuario();
    values.append({counter, counter});
    return Tienda().query(sql + " and (?=0 or codi_ident=?) order by " + order, values);
}

QStringList numbersOf(Recordset rows) {
    QStringList numbers;
    for (Recordset& row : rows) numbers.append(row[0].text());
    return numbers;
}

}  // namespace

QStringList NumerosEquipos() {
    return numbersOf(visibleRows(
        "select numero_eqp from equipos where borrado=0 and (modelo<200 or modelo=400)", "numero_eqp"));
}

QStringList NumerosSecciones() {
    QStringList counters;
    Value section;
    for (Recordset& row :
         visibleRows("select secc_maqui,codi_ident from seccion where borrado=0 and enviardatos<>'ECOP'",
                     "secc_maqui,rowid")) {
        // Equal sections are neighbours because of the order: rows 1/1, 1/5 and 2/3 give "1 , 5"
        // and "3". The first row has no entry to join, whatever its section.
        const bool same = !counters.isEmpty() && section == row[0].value();
        section = row[0];
        if (same) {
            counters.last() += " , " + row[1].text();
        } else {
            counters.append(row[1].text());
        }
    }
    return counters;
}

QStringList NumerosSeccionesFamilias() {
    return numbersOf(visibleRows("select distinct secc_maqui from familias where borrado=0", "secc_maqui"));
}

QStringList NumerosFamilias(int seccion) {
    return numbersOf(
        visibleRows("select codi_fam from familias where borrado=0 and secc_maqui=?", "codi_fam", {seccion}));
}
