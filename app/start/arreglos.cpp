#include "app/start/arreglos.h"

#include "core/shop/basedatos.h"
#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

void AgregarFamilia1() {
    if (Marcas.ModoUpper || Marcas.SinLog || Marcas.AsignacionFamilias) return;
    AsegurarFamilia1(AbrirBaseDatos());
}

void AdaptarFamilias() {
    if (!hasMarker("adaptafam")) return;
    if (!hasMarker("adaptado")) {
        storeTogether(AbrirBaseDatos(), [&](const Database& base) {
            for (Recordset& row : base.query("select * from fam_code where [index]<>0 order by codi_fam"))
                base.execute("update familias set [index]=? where codi_fam=? and [index]=0",
                             {row["index"], row["codi_fam"]});
        });
        placeMarker(besideProgram("adaptado"));
    }
    removeFile(besideProgram("adaptafam"));
}

void PartirDescripciones() {
    if (hasMarker("des2")) return;
    AbrirBaseDatos().execute(
        "update articulo set des_plu2=iif(trim(ifnull(des_plu2,''))='',des_plu1,des_plu2),"
        "des_plu1=substr(des_plu1,1,25) where length(des_plu1)>25");
    replaceTextLines(besideProgram("des2"), {"des2"});
}

void MarcarTiquetsExportados() {
    storeTogether(AbrirBaseDatos(), [&](const Database& base) {
        for (const char* table : {"cabecera", "tickets"})
            base.execute(u"update %1 set reserv3='SI' where reserv3 like 'NO%'"_qs.arg(table));
    });
}
