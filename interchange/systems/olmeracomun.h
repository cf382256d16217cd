#pragma once
#include "interchange/records/registro.h"
#include "platform/data/recordset.h"
#include "platform/text/lines.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

// How the chain names an article, of a row of `articulo` or `gtarti`.
inline QString NombreOlmera(Recordset& articulo) { return onOneLine(articulo["des_plu1"].text().left(18)); }
inline QString ReferenciaOlmera(Recordset& articulo) {
    using campo::cifras;
    return cifras(articulo["codi_ident"].number(), 2) + cifras(articulo["codi_fam"].number(), 2) +
           cifras(articulo["plu"].number(), 3) + "000";
}

// Stamps `fichero.dbf`, copies it into the day's folder and adds the day's row to `fich.mdb`.
void EscribirResumenOlmera(QDate dia, const QString& carpeta);
