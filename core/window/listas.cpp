#include "core/window/listas.h"

#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/data/database.h"
#include "platform/text/numbers.h"

namespace {

// The rows of `sql` whose counter the user may see.
Recordset visibleRows(const QString& sql, const QString& order, Values values = {}) {
    const int counter = Parametros.UsuariosActivos ? UsuarioActual.SeccionUsuario : 0;
    values.append({counter, counter});
    return Tienda().query(sql + " and (?=0 or codi_ident=?) order by " + order, values);
}

void fill(ComboBox& list, Recordset rows) {
    QStringList numbers;
    for (Recordset& row : rows) numbers.append(row[0].text());
    list.fill(numbers);
}

}  // namespace

void LlenarComboEquipos(ComboBox& lista) {
    fill(lista, visibleRows("select numero_eqp from equipos where borrado=0 and (modelo<200 or modelo=400)",
                            "numero_eqp"));
}

void LlenarComboSecciones(ComboBox& lista) {
    QStringList counters;
    Value section;
    for (Recordset& row :
         visibleRows("select secc_maqui,codi_ident from seccion where borrado=0 and enviardatos<>'ECOP'",
                     "secc_maqui,rowid")) {
        const bool same = !counters.isEmpty() && section == row[0].value();
        section = row[0];
        if (same) {
            counters.last() += " , " + row[1].text();
        } else {
            counters.append(row[1].text());
        }
    }
    lista.fill(counters);
}

void LlenarComboSeccionesFamilias(ComboBox& lista) {
    fill(lista, visibleRows("select distinct secc_maqui from familias where borrado=0", "secc_maqui"));
}

void LlenarComboFamilias(ComboBox& lista, const QString& seccion) {
    fill(lista, visibleRows("select codi_fam from familias where borrado=0 and secc_maqui=?", "codi_fam",
                            {leadingNumber(seccion)}));
}
