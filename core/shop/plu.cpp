/*
 * Looks up an article's PLU by its code, and renumbers PLU and position of the whole table in a
 * single statement, once the password and both questions have been passed.
 */
#include "core/shop/plu.h"

#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "core/state/areas.h"
#include "platform/doors/doors.h"

int PluDeCodigo(int codigo) {
    const Database base = Tienda();
    return int(base.value("select plu from articulo where borrado=0 and codigo=?", {codigo}).whole());
}

void RenumerarPluPosicion() {
    if (!Areas.PedirClaveEspecial("FABRICA")) return;
    if (!askYesNo("Atención se renumerarán PLU y Posición")) return;
    if (!askYesNo("Será conveniente eliminar artículos en la Balanza antes de volver enviar Base Maestra, "
                  "¿Proceder?"))
        return;
    const Database base = AbrirBaseDatos();
    try {
        // Right-hand sides see the old row, so the flag is kept only where both numbers were
        // already n; "is" also copes with nulls. An article with PLU 3 and position 3 that becomes
        // number 2 gets PorEnviar. The rowid settles the order of equal codes.
        const int changed = base.execute(
            "update articulo set plu=n,posicion=n,"
            "tran_plu=case when plu is n and posicion is n then tran_plu else ? end from "
            "(select rowid as id,row_number() over (order by codigo,rowid) as n from articulo) as numbered "
            "where articulo.rowid=numbered.id",
            {PorEnviar});
        if (changed > 0) showMessage("Se han renumerado PLU y Posición con el mismo número.", Icon::Warning);
    } catch (const DatabaseError& error) {
        showMessage(error.description, Icon::Critical);
    }
}
