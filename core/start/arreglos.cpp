/*
 * Corrections to the shop's data. Two of them use marker files beside the program to remember that
 * they are done, and set the marker only after the database work has succeeded, so a failure
 * leaves them to be tried again.
 */
#include "core/start/arreglos.h"

#include "core/shop/basedatos.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QString beside(const char* name) { return programFolder() + u'/' + name; }

}  // namespace

void AgregarFamilia1() {
    if (Marcas.ModoUpper || Marcas.SinLog || Marcas.AsignacionFamilias) return;
    const Database base = AbrirBaseDatos();
    if (!base.value("select 1 from fam_code where codi_fam=1").isNull()) return;
    base.execute(
        "insert into fam_code(codi_fam,codi_ident,secc_maqui,posicion,txt_fam,imagen,etiqueta) "
        "values(1,0,0,0,'DPT. 1','','')");
}

void AdaptarFamilias() {
    if (!isPlainFile(beside("adaptafam"))) return;
    if (!isPlainFile(beside("adaptado"))) {
        const Database base = AbrirBaseDatos();
        Transaction transaction(base);
        // Copies a family's index only where the target still has 0, so values already set
        // survive, also on a repeated run.
        for (Recordset rows = base.query("select * from fam_code where [index]<>0 order by codi_fam");
             !rows.eof(); rows.moveNext())
            base.execute("update familias set [index]=? where codi_fam=? and [index]=0",
                         {rows["index"], rows["codi_fam"]});
        transaction.commit();
        placeMarker(beside("adaptado"));
    }
    // The request goes last: if the run stops before this, the next one finds "adaptado" and only
    // has to remove it.
    removeFile(beside("adaptafam"));
}

void PartirDescripciones() {
    if (isPlainFile(beside("des2"))) return;
    // Both assignments read the old row, so an empty des_plu2 receives the full text before the
    // cut: 30 characters leave 25 in des_plu1 and all 30 in des_plu2.
    AbrirBaseDatos().execute(
        "update articulo set des_plu2=iif(trim(ifnull(des_plu2,''))='',des_plu1,des_plu2),"
        "des_plu1=substr(des_plu1,1,25) where length(des_plu1)>25");
    replaceTextLines(beside("des2"), {"des2"});
}

void MarcarTiquetsExportados() {
    const Database base = AbrirBaseDatos();
    // Both tables change together or not at all.
    Transaction transaction(base);
    for (const char* table : {"cabecera", "tickets"})
        base.execute(u"update %1 set reserv3='SI' where reserv3='NO'"_qs.arg(table));
    transaction.commit();
}
