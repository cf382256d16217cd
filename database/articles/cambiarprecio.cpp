/*
 * Changes the price and the two labels of a live article and marks it to be sent only when
 * something differs from the stored row. The old state is read before the edit begins, as both the
 * comparison and the log need it.
 */
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/articles/anotaciones.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "platform/text/records.h"

ResultadoPrecio CambiarPrecioArticulo(RegArticulo& articulo, bool escribirPrecio, const QString& usuario,
                                      bool anotar) {
    return storeTogetherOr(ResultadoPrecio::Bloqueado, [&](const Database& shop) {
        if (const auto refused = completeKey<ResultadoPrecio>(shop, articulo)) return *refused;
        Recordset row = ArticuloVivo(shop, articulo.codigo);
        if (row.eof()) return ResultadoPrecio::NoHallado;

        RegArticulo stored = ArticuloDeFila(row);
        const int section = int(row["secc_maqui"].whole());
        // The price counts here even without `escribirPrecio`: a different one stamps the row and
        // marks it, though the old price stays.
        const bool changed = stored.precio != articulo.precio ||
                             stored.label1 != trimBlanks(articulo.label1) ||
                             stored.label2 != trimBlanks(articulo.label2);
        row.edit();
        // Runs for an equal price too: put() then leaves the price column alone, but the other
        // currency's column is still brought up to date.
        if (escribirPrecio) putPrice(row, articulo.precio);
        if (changed) {
            SellarCambio(row);
            markToSend(row, {"tran_plu", "tran_plukd40", "tran_el", "tran_en", "tran_tx1", "tran_tx1kd40"});
            put(row, "label1", articulo.label1);
            put(row, "label2", articulo.label2);
        }
        row.update();
        if (!changed) return ResultadoPrecio::Igual;
        if (anotar) {
            // The log row carries the new price, with the other members as they were before the
            // change.
            stored.precio = articulo.precio;
            anotarPrecio(shop, stored, section,
                         LeerTextoIdioma(Txt::CambiosPrecio) + ' ' +
                             (usuario.isEmpty() ? UsuarioActual.Nombre : usuario));
        }
        return ResultadoPrecio::Cambiado;
    });
}
