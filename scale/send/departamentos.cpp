#include "scale/send/departamentos.h"

#include "database/master/familias.h"
#include "scale/link/conexion.h"

QMap<int, QList<int>> MostradoresQueVenden(const Database& tienda) {
    const QList<int> deBalanza = MostradoresBalanza();
    QMap<int, QList<int>> venden;
    for (Recordset& fila : tienda.query(
             "select vende,f.* from fam_code f join (select distinct codi_fam as familia,secc_maqui as"
             " vende from articulo where borrado=0) on familia=codi_fam where " +
             FamiliasVivas + " order by vende")) {
        const int mostrador = int(fila["vende"].whole());
        if (!deBalanza.contains(mostrador)) continue;
        for (int departamento = 1; const char* columna : ColumnasDepartamento) {
            if (fila[columna].isTrue() && !venden[departamento].contains(mostrador))
                venden[departamento] += mostrador;
            ++departamento;
        }
    }
    return venden;
}
