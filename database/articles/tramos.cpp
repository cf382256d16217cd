/*
 * Keeps the price bands of an article in its row of `tramos`, in step with the marks usatramos and
 * tran_plu on the article's own row. anadirTramos serves a new article and cambiarTramos a changed
 * one; both are handed the article's row open for writing and leave its update to the caller,
 * while the row of bands is updated here. The caller's ReglaTramos decides what counts as given
 * and what is stored for an absent band.
 */
#include "database/articles/tramos.h"

#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"

namespace {

struct Band {
    QString number;
    double limit, price;
};

Band first(const RegArticulo& articulo) { return {"1", articulo.tramo1, articulo.precio_tramo1}; }
Band second(const RegArticulo& articulo) { return {"2", articulo.tramo2, articulo.precio_tramo2}; }

void putBand(Recordset& bands, const Band& band) {
    put(bands, "tramo" + band.number, band.limit);
    putPrice(bands, band.price, band.number);
}

// A band spans three columns with its number at the end, so for "2" these are tramo2, precio2 and
// euros2.
void clearBand(Recordset& bands, const QString& number, double absent) {
    for (const char* column : {"tramo", "precio", "euros"}) put(bands, column + number, absent);
}

bool bandDiffers(Recordset& bands, const Band& band) {
    return differs(bands["tramo" + band.number], band.limit) ||
           differs(bands[ColumnaPrecio(band.number)], band.price);
}

// Open for writing, with the values given.
Recordset takeBands(const Database& shop, const RegArticulo& articulo, const ReglaTramos& rule) {
    Recordset bands = TomarFilaTramos(shop, articulo.codigo, rule.takesFreed);
    bool given = true;
    // Once a value is missing, `given` stays false for the rest of the loop: without a complete
    // first band the second is cleared too, even if its own values are there.
    for (const Band& band : {first(articulo), second(articulo)}) {
        given = given && rule.given(band.limit) && rule.given(band.price);
        if (given) {
            putBand(bands, band);
        } else {
            clearBand(bands, band.number, rule.absent);
        }
    }
    return bands;
}

// Writes just the bands that differ and tells whether one did. The row must be open for writing
// already.
bool putChanges(Recordset& bands, const RegArticulo& articulo, const ReglaTramos& rule) {
    const bool firstChanged = bandDiffers(bands, first(articulo));
    if (firstChanged) putBand(bands, first(articulo));

    const Band band = second(articulo);
    if (!rule.given(band.price)) {
        // A stored price below zero means that there was no second band, so nothing is cleared and
        // that alone is no change.
        const bool stored = bands[ColumnaPrecio("2")].number() >= 0;
        if (stored) clearBand(bands, "2", rule.absent);
        return stored || firstChanged;
    }
    if (!bandDiffers(bands, band)) return firstChanged;
    putBand(bands, band);
    return true;
}

}  // namespace

Recordset TramosVivos(const Database& shop, int codigo) {
    return shop.query("select * from tramos where codigo=? and borrado=0", {codigo});
}

Recordset TomarFilaTramos(const Database& shop, int codigo, bool takesFreed) {
    Recordset bands = TramosVivos(shop, codigo);
    // With no freed row min(rowid) is null, which equals nothing, so this too comes back empty and
    // a new row is added.
    if (bands.eof() && takesFreed)
        bands =
            shop.query("select * from tramos where rowid=(select min(rowid) from tramos where borrado=-1)");
    if (bands.eof()) {
        bands.addNew();
    } else {
        bands.edit();
    }
    put(bands, "borrado", false);
    put(bands, "codigo", codigo);
    put(bands, "tran_tramo", NoEnviado);
    return bands;
}

void LiberarTramos(Recordset& bands) {
    bands.edit();
    bands["borrado"] = true;
    bands.update();
}

bool tramosCompletos(const RegArticulo& articulo) {
    const bool firstComplete = articulo.tramo1 != -1 && articulo.precio_tramo1 != -1;
    // The second band may be missing as a whole but not by half: limit 5 with price -1 gives false
    // == true, so the bands are not complete.
    return firstComplete && (articulo.tramo2 == -1) == (articulo.precio_tramo2 == -1);
}

void anadirTramos(const Database& shop, Recordset& article, const RegArticulo& articulo, bool used,
                  const ReglaTramos& rule) {
    put(article, "usatramos", used);
    if (used) takeBands(shop, articulo, rule).update();
}

bool cambiarTramos(const Database& shop, Recordset& article, const RegArticulo& articulo, bool used,
                   const ReglaTramos& rule) {
    const bool usedBefore = article["usatramos"].isTrue();
    // An article without bands before and after is left as it is, its marks included.
    if (!used && !usedBefore) return false;
    put(article, "usatramos", used);
    Recordset bands = TramosVivos(shop, articulo.codigo);
    const bool stored = !bands.eof();
    if (!used) {
        put(article, "tran_plu", NoEnviado);
        if (stored) LiberarTramos(bands);
        return stored;
    }
    // An article can be marked as using bands and still have no live row; it is then treated like
    // one that starts to use them.
    const bool switchedOn = !usedBefore || !stored;
    if (switchedOn) {
        bands = takeBands(shop, articulo, rule);
    } else {
        bands.edit();
        put(bands, "tran_tramo", NoEnviado);
    }
    // putChanges stands left of the `||` so that it also runs for a row that was just taken.
    const bool changed = putChanges(bands, articulo, rule) || switchedOn;
    bands.update();
    if (changed) put(article, "tran_plu", NoEnviado);
    return changed;
}
