/*
 * Adds a row to fam_code for the family of an article when no row has its number, whichever
 * counter such a row belongs to. Two settings in Marcas decide whether the new family goes to the
 * article's counter or to counter 0.
 */
#include "database/articles/missingfamily.h"

#include "core/state/estado.h"

void addMissingFamily(const Database& shop, const RegArticulo& articulo) {
    Recordset family = shop.query("select * from fam_code where codi_fam=?", {articulo.codi_fam});
    if (!family.eof()) return;

    const int counter = articulo.codi_ident;
    family.addNew();
    family["codi_fam"] = articulo.codi_fam;
    family["txt_fam"] = u"FAM. %1"_qs.arg(articulo.codi_fam);
    family["imagen"] = "";
    const bool ofCounter = Marcas.ModoUpper || Marcas.SinLog;
    for (const char* column : {"codi_ident", "secc_maqui"}) family[column] = ofCounter ? counter : 0;
    if (ofCounter) {
        // Counted before the new row is stored: with four families at the counter, the new one
        // gets place 5.
        const qint64 place =
            Marcas.ModoUpper
                ? shop.value("select count(*) from fam_code where codi_ident=?", {counter}).whole() + 1
                : 0;
        for (const char* column : {"posicion", "index"}) family[column] = place;
        for (const char* column : {"visible", "visible0", "visible1", "visible2"}) family[column] = true;
        family["dpto"] = counter;
        // Only counters 1 to 10 get a dpt column set; counter 12 is kept in "dpto" alone.
        if (counter >= 1 && counter <= 10) family[u"dpt%1"_qs.arg(counter)] = true;
    }
    family.update();
}
