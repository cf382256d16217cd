/*
 * Writes one line of joined fields for each article that is deleted or not marked as sent, and
 * leaves that mark alone. lineaDe builds the line from a row, and the file is committed after the
 * last one.
 */
#include "core/shop/tienda.h"
#include "interchange/systems/olmera.h"
#include "interchange/systems/olmeracomun.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"

namespace {

using campo::cifras;

QString lineaDe(Recordset& articulo) {
    // A null prc3 doesn't count as new: a stored 0 gives "A", and a deletion goes before both.
    const bool nuevo = !articulo["prc3"].isNull() && articulo["prc3"].number() == 0;
    return QStringList{
        cifras(articulo["codi_ident"].number(), 2),
        articulo["borrado"].isTrue() ? "B" : (nuevo ? "A" : "M"),
        cifras(articulo["plu"].number(), 4),
        articulo["codi_pes"].text() == u"W" ? "P" : "N",
        cifras(articulo["euros"].number() * 100, 5),
        cifras(articulo["codigo"].number(), 6),
        NombreOlmera(articulo),
        cifras(articulo["codi_fam"].number(), 2),
        ReferenciaOlmera(articulo),
    }
        .join(QString());
}

}  // namespace

void ExportarArticulosOlmera() {
    // Group 2 writes "02fart-flp.dat"; groups below 2 get no prefix.
    const QString grupo = Estado.GrupoActual >= 2 ? digits(Estado.GrupoActual, 2) : QString();
    FileWriter salida(besideProgram(grupo + "fart-flp.dat"));
    for (Recordset& articulo : Tienda().query(
             "select * from articulo where borrado<>0 or tran_plu<>? order by codigo,rowid", {Enviado}))
        salida.writeLine(lineaDe(articulo));
    salida.commit();
}
