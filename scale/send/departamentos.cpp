/*
 * Maps each department to its counters in two passes, first from the shop's articles still on
 * sale, then from the scale's own table for departments the first left out.
 */
#include "scale/send/departamentos.h"

#include "database/master/familias.h"
#include "scale/link/conexion.h"

DeDepartamentos MostradoresDeDepartamentos(const Database& tienda) {
    const QList<int> deBalanza = MostradoresBalanza();
    const ServerRows enBalanza =
        ConexionBalanza.query("select code,counter from mbd.departments order by 1,2");
    DeDepartamentos mostradores;
    const auto poner = [&](int departamento, const Value& mostrador) {
        const int uno = int(mostrador.whole());
        // A counter outside deBalanza creates no key, so a department sold only there still gets
        // the second pass.
        if (deBalanza.contains(uno) && !mostradores[departamento].contains(uno))
            mostradores[departamento] += uno;
    };
    for (Recordset& fila : tienda.query(
             "select vende,f.* from fam_code f join (select distinct codi_fam as familia,secc_maqui as"
             " vende from articulo where borrado=0) on familia=codi_fam where " +
             FamiliasVivas + " order by vende"))
        for (int departamento = 1; const char* columna : ColumnasDepartamento) {
            if (fila[columna].isTrue()) poner(departamento, fila["vende"]);
            ++departamento;
        }
    // Copied before the loop adds keys: otherwise a department the scale has on counters 1 and 2
    // would lose 2.
    const QList<int> seVenden = mostradores.keys();
    for (const auto fila : enBalanza)
        if (const int departamento = int(fila[0].whole()); !seVenden.contains(departamento))
            poner(departamento, fila[1]);
    return mostradores;
}
