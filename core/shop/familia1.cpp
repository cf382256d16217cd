/*
 * Adds family 1 only when the query finds no row, in the form that `FamiliasPedidas` leaves out:
 * position 0 and the unchanged name.
 */
#include "core/shop/familia1.h"

void AsegurarFamilia1(const Database& tienda) {
    Recordset fila = tienda.query("select * from fam_code where codi_fam=1");
    if (fila.eof()) storeRow(fila, FamiliaSinMostrador(1, "DPT. 1"));
}

Columns FamiliaSinMostrador(const Value& codigo, const QString& nombre) {
    return {{"codi_fam", codigo}, {"txt_fam", nombre}, {"codi_ident", 0}, {"secc_maqui", 0},
            {"posicion", 0},      {"imagen", ""},      {"etiqueta", ""}};
}
