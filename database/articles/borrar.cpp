/*
 * Deletes an article by marking its row instead of removing it, once the code is complete and the
 * separate texts are gone.
 */
#include "core/shop/tienda.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"

ResultadoBorrado BorrarArticulo(RegArticulo& articulo) {
    return storeTogetherOr(ResultadoBorrado::Bloqueado, [&](const Database& shop) {
        if (const auto refused = completeKey<ResultadoBorrado>(shop, articulo)) return *refused;
        // Texts of an article that was deleted before go too.
        BorrarTextos(shop, articulo.codigo);
        Recordset row = ArticuloVivo(shop, articulo.codigo);
        if (row.eof()) return ResultadoBorrado::NoExiste;
        // The row itself stays, and its emptied send flags make the deletion one more change that
        // is to be sent.
        storeRow(row, {{"borrado", true},
                       {"tran_plukd40", NoEnviado},
                       {"tran_plu", NoEnviado},
                       {"tran_en", NoEnviado},
                       {"tran_el", NoEnviado}});
        return ResultadoBorrado::Borrado;
    });
}
