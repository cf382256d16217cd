/*
 * Finds one live article by whatever keys the caller's record holds and replaces the whole record
 * with the row found. Each key other than 0 adds a condition, and a user bound to a counter adds
 * that counter. When the result is false, the record is unchanged.
 */
#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"

namespace {

void readBands(const Database& shop, RegArticulo& articulo) {
    Recordset bands = TramosVivos(shop, articulo.codigo);
    // Without a live row of bands, the four fields keep what ArticuloDeFila gave them.
    if (bands.eof()) return;
    articulo.tramo1 = bands["tramo1"].number();
    articulo.tramo2 = bands["tramo2"].number();
    articulo.precio_tramo1 = bands[ColumnaPrecio("1")].number();
    articulo.precio_tramo2 = bands[ColumnaPrecio("2")].number();
}

}  // namespace

bool LeerArticulo(RegArticulo& articulo) {
    const int ownCounter = MostradorUsuario();
    const struct {
        const char* condition;
        int key;
    } keys[] = {
        {" and codigo=?", articulo.codigo},
        {" and codi_ident=?", articulo.codi_ident},
        {" and plu=?", articulo.plu},
        {" and codi_ident=?", ownCounter},
    };
    // The user's own counter doesn't count as a key here: alone it would pick an arbitrary article
    // of that counter.
    if (articulo.codigo == 0 && articulo.codi_ident == 0 && articulo.plu == 0) return false;

    QString sql = "select * from articulo where borrado=0";
    Values values;
    // Condition and value are added together, so the question marks and the values stay in step.
    // Code 12 read by a user of counter 3 gives "and codigo=? and codi_ident=?" with 12 and 3.
    for (const auto& [condition, key] : keys) {
        if (key == 0) continue;
        sql += condition;
        values.append(key);
    }
    const Database shop = Tienda();
    Recordset row = shop.query(sql, values);
    if (row.eof()) return false;
    articulo = ArticuloDeFila(row);
    if (row["usatramos"].isTrue()) readBands(shop, articulo);
    return true;
}
