/*
 * Deletes what a section has in the shop and lets the scales know. The rows are marked deleted and
 * to be sent, table by table as sectionRows lists them, while the price bands are removed
 * outright. The hooks of EnlaceBalanzas enclose the work: the monitor is started before it and the
 * changes are sent after it.
 */
#include "database/master/datosseccion.h"

#include "core/shop/tienda.h"

namespace {

struct SectionRows {
    const char* table;
    const char* marks;  // of the targets that are to delete the row
    // The condition that picks the rows of a section. It uses ?1 so that one bound value can serve
    // in several places.
    const char* rows;
};

constexpr SectionRows sectionRows[] = {
    {"articulo", "tran_plu='', tran_pluKD40='', tran_en='', tran_el=''", "secc_maqui=?1"},
    {"teclas", "tran_tec='', tran_tecKD40=''",
     "codi_ident in (select codi_ident from seccion where borrado=0 and secc_maqui=?1)"
     " or numero_eqp in (select numero_eqp from equipos where borrado=0 and secc_maqui=?1)"},
    {"codbar", "tran_bar='', tran_barKD40='', tran_en='', tran_el=''", "secc_maqui=?1"},
    // Shops of the older format may have these.
    {"cabley", "tran_cab='', tran_cabKD40='', tran_en='', tran_el=''", "secc_maqui=?1"},
    {"publi", "tran_pub='', tran_pubKD40='', tran_ofe='', tran_ofeKD40=''", "secc_maqui=?1"},
    {"familia", "tran_fam=''", "secc_maqui=?1"},
    {"subsec", "tran_sub=''",
     "codi_ident in (select codi_ident from seccion where borrado=0 and secc_maqui=?1)"},
};

}  // namespace

void BorrarDatosSeccion(int seccion, const EnlaceBalanzas& enlace) {
    enlace.IniciarMonitor();
    storeTogether([&](const Database& shop) {
        // The bands carry no section here, so they are found through the articles that use them.
        shop.execute(
            "delete from tramos where borrado=0 and codigo in"
            " (select codigo from articulo where secc_maqui=? and usatramos<>0)",
            {seccion});
        for (const SectionRows& part : sectionRows)
            if (shop.hasTable(part.table))
                shop.execute(
                    u"update %1 set borrado=-1, %2 where %3"_qs.arg(part.table, part.marks, part.rows),
                    {seccion});
    });
    // Reached just when storing has ended without an exception.
    enlace.EnviarCambios();
}
