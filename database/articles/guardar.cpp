/*
 * Stores one article handed over by the caller, as a new row or as a change of the live row with
 * the same code. The record is copied and cut first; then store, inside storeTogetherOr, checks
 * it, looks the row up and leaves the rest to add or change. Both of these fill the row through
 * putArticle, mark it for sending, deal with the price bands and call update only after that. Each
 * way out is a ResultadoArticulo, and anotarRechazo gets it before the storing ends.
 */
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/articles/anotaciones.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"

namespace {

// A second band that is absent stands as -1 in a new article, as 0 after a change.
constexpr ReglaTramos bandsOfNew{[](double value) { return value != 0; }, 0, false};
// The two tests part at -1: it passes the one above and fails this one, while 0 fails both and a
// positive number passes both.
constexpr ReglaTramos bandsOfChanged{[](double value) { return value > 0; }, 0, true};

constexpr int code128Width = 27;  // the last place of the column stays free

// Shared by add and change. It overwrites the row, so whatever has to be compared with the stored
// values must be read before this call.
void putArticle(Recordset& row, const RegArticulo& articulo) {
    for (const ArticleColumn& column : articleColumns()) put(row, column.name, column.of(articulo));
    put(row, "plu", articulo.plu);
    put(row, "etq", 0);
    put(row, "codi_pes", saleForm(articulo));
    putPrice(row, articulo.precio);
}

// An article for both scale systems: the counters of its section go to the other system too.
void sendCountersToBoth(const Database& shop, const Value& section) {
    // Only counters not yet marked "multiple" get a sending mark, and it is the one of the system
    // they were not sent to: a counter set to "GA" gets tran_seckd40, one set to "KD40" gets
    // tran_sec. With the next such article "multiple" is already 1, so the marks stay as they are.
    for (Recordset& counter :
         shop.query("select * from seccion where secc_maqui=? and borrado=0", {section})) {
        const QString target = counter["enviardatos"].text();
        if (target == u"TODOS") continue;
        counter.edit();
        if (counter["multiple"].number() != 1) {
            if (target == u"GA") counter["tran_seckd40"] = NoEnviado;
            if (target == u"KD40") counter["tran_sec"] = NoEnviado;
        }
        put(counter, "multiple", 1);
        counter.update();
    }
}

ResultadoArticulo add(const Database& shop, Recordset& row, const RegArticulo& articulo, bool bands) {
    // All refusals come before the first write, so a refused article leaves neither a row nor
    // deleted texts behind.
    const Value section = SeccionDeMostrador(shop, articulo.codi_ident);
    if (section.isNull()) return ResultadoArticulo::MostradorDesconocido;
    // PLU 0 means none and may repeat. Any other PLU must be free among the live articles of the
    // section, not just of the counter: two counters that share a section share its numbers too.
    const bool taken = articulo.plu != 0 &&
                       !shop.value("select codigo from articulo where plu=? and secc_maqui=? and borrado=0",
                                   {articulo.plu, section})
                            .isNull();
    if (taken) return ResultadoArticulo::PluOcupado;

    // No live article has this code, so texts still kept under it can't belong to the new one.
    BorrarTextos(shop, articulo.codigo);
    row.addNew();
    row["codigo"] = articulo.codigo;
    row["codi_ident"] = articulo.codi_ident;
    row["secc_maqui"] = section;
    row["balenv"] = articulo.balenv;
    putPackingTare(row, articulo.tara);
    putArticle(row, articulo);
    markToSend(row, {"tran_en", "tran_el", "tran_textoel", "tran_plu", "tran_plukd40", "tran_texto",
                     "tran_textokd40", "tran_tx1", "tran_tx1kd40", "tran_cb", "tran_cbkd40"});
    SellarCambio(row);
    anadirTramos(shop, row, articulo, bands, bandsOfNew);
    row.update();
    if (articulo.balenv) sendCountersToBoth(shop, section);
    return ResultadoArticulo::Nuevo;
}

// The label and the sending to both systems are compared, though a change never stores them.
bool articleDiffers(Recordset& row, const RegArticulo& articulo) {
    for (const ArticleColumn& column : articleColumns())
        if (column.compared && column.differs(row[column.name], articulo)) return true;
    return differs(row["etq"], articulo.etq) || differs(row["balenv"], articulo.balenv) ||
           saleFormDiffers(row["codi_pes"], articulo);
}

// A change may keep the PLU or give 0, but not bring another number: with 12 stored, 12 and 0 pass
// and 15 ends in OtroPlu before the row is touched.
ResultadoArticulo change(const Database& shop, Recordset& row, const RegArticulo& articulo, bool bands,
                         bool force) {
    if (articulo.plu != 0 && articulo.plu != row["plu"].number()) return ResultadoArticulo::OtroPlu;
    row.edit();
    // The old family and both comparisons must be taken before putArticle, which replaces the
    // values they look at.
    const Value family = row["codi_fam"];
    const bool newPrice = differs(row[ColumnaPrecio()], articulo.precio);
    bool changed = force || newPrice || articleDiffers(row, articulo);
    putPackingTare(row, articulo.tara);
    putArticle(row, articulo);
    if (changed) {
        markToSend(row, {"tran_en", "tran_el", "tran_plu", "tran_plukd40", "tran_texto", "tran_textokd40",
                         "tran_tx1", "tran_tx1kd40", "tran_cb"});
        SellarCambio(row);
    }
    // Bands that differ make the result Cambiado even if the article's own columns were equal. The
    // call gets the row while it is still being edited, so it stays ahead of update.
    if (cambiarTramos(shop, row, articulo, bands, bandsOfChanged)) changed = true;
    row.update();
    leaveFamilyKeys(shop, row, family);
    if (newPrice) {
        const Value section = SeccionDeMostrador(shop, articulo.codi_ident);
        anotarPrecio(shop, articulo, int(section.whole()), LeerTextoIdioma(Txt::CambiosPrecio));
    }
    return changed ? ResultadoArticulo::Cambiado : ResultadoArticulo::Igual;
}

ResultadoArticulo store(const Database& shop, const RegArticulo& articulo, bool force) {
    // An article without bands is read with none of the four given.
    const bool noneGiven = articulo.tramo1 == -1 && articulo.tramo2 == -1 && articulo.precio_tramo1 == -1 &&
                           articulo.precio_tramo2 == -1;
    // The prices decide, not the limits: tramo1 = 5 with both prices 0 counts as an article
    // without bands, while a first price of 3 asks for complete bands.
    const bool bands = !noneGiven && (articulo.precio_tramo1 != 0 || articulo.precio_tramo2 != 0);
    if (articulo.codigo == 0) return ResultadoArticulo::SinCodigo;
    if (bands && !tramosCompletos(articulo)) return ResultadoArticulo::TramosIncompletos;
    Recordset row = ArticuloVivo(shop, articulo.codigo);
    return row.eof() ? add(shop, row, articulo, bands) : change(shop, row, articulo, bands, force);
}

}  // namespace

ResultadoArticulo GuardarArticulo(const RegArticulo& articulo, bool forzar) {
    // The caller's record stays as it was. The Code 128 text is cut before BarrasEnUso looks at
    // it, so the kind of bar code is worked out from what will be stored.
    RegArticulo kept = articulo;
    kept.art_cb128.truncate(code128Width);
    kept.art_cbtipo = BarrasEnUso(kept);
    return storeTogetherOr(ResultadoArticulo::Bloqueado, [&](const Database& shop) {
        const ResultadoArticulo result = store(shop, kept, forzar);
        // Called for every result, successes included, and within the same storing as the article.
        anotarRechazo(shop, kept, result);
        return result;
    });
}
