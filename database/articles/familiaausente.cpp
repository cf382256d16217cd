/*
 * Finds live families and adds one with a made-up name when an article refers to a code that none
 * has. Checking before adding keeps a second article of the same family from creating it again.
 */
#include "database/articles/familiaausente.h"

#include "core/state/estado.h"

Recordset FamiliaViva(const Database& shop, int code) {
    return shop.query("select * from fam_code where codi_fam=? and " + FamiliasVivas, {code});
}

// An import asks it for each article.
bool ExisteFamilia(const Database& shop, int code) {
    return !shop.value("select 1 from fam_code where codi_fam=? and " + FamiliasVivas, {code}).isNull();
}

void AnadirFamilia(const Database& shop, int code, const QString& name, std::optional<int> counter,
                   qint64 place) {
    // The condition 0 matches no row; the query only provides the columns for addNew().
    Recordset family = shop.query("select * from fam_code where 0");
    family.addNew();
    family["codi_fam"] = code;
    family["txt_fam"] = name;
    family["imagen"] = "";
    // Without a counter both become 0, and the columns for place and visibility are left unset.
    for (const char* column : {"codi_ident", "secc_maqui"}) family[column] = counter.value_or(0);
    if (counter) {
        for (const char* column : {"posicion", "index"}) family[column] = place;
        for (const char* column : {"visible", "visible0", "visible1", "visible2"}) family[column] = true;
        family["dpto"] = *counter;
        // Counter 3 sets "dpt3"; numbers outside 1 to 10 set no such column.
        if (*counter >= 1 && *counter <= 10) family[u"dpt%1"_qs.arg(*counter)] = true;
    }
    family.update();
}

void addMissingFamily(const Database& shop, const RegArticulo& articulo) {
    if (ExisteFamilia(shop, articulo.codi_fam)) return;
    const int counter = articulo.codi_ident;
    // With 4 families at the counter the new one gets place 5. Deleted ones count too, as the
    // query doesn't leave them out.
    const qint64 place =
        Marcas.ModoUpper
            ? shop.value("select count(*) from fam_code where codi_ident=?", {counter}).whole() + 1
            : 0;
    AnadirFamilia(shop, articulo.codi_fam, u"FAM. %1"_qs.arg(articulo.codi_fam),
                  Marcas.ModoUpper || Marcas.SinLog ? std::optional(counter) : std::nullopt, place);
}
