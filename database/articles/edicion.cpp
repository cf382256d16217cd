#include "database/articles/edicion.h"

#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/textos.h"
#include "platform/files/paths.h"

ResultadoArticulo GuardarArticuloEditado(ArticuloEditado editado) {
    RegArticulo& articulo = editado.articulo;
    if (hasMarker("famplu.pos")) articulo.posicion = articulo.plu;
    const ResultadoArticulo result = storeTogetherOr(ResultadoArticulo::Bloqueado, [&](const Database& shop) {
        if (articulo.codigo != 0 && !ArticuloVivo(shop, articulo.codigo).eof()) {
            RegArticulo stored;
            stored.codigo = articulo.codigo;
            if (editado.nuevo || !LeerArticulo(stored)) return ResultadoArticulo::CodigoOcupado;
            articulo.codi_sub = stored.codi_sub;
            if (!editado.precioCambiado) articulo.precio = stored.precio;
        }
        const ResultadoArticulo saved = GuardarArticulo(articulo, true);
        if (Aceptado(saved) && editado.lineas) GuardarLineas2040(articulo, *editado.lineas);
        return saved;
    });
    if (Aceptado(result)) Estado.ArticulosModificados = true;
    return result;
}

ResultadoBorrado BorrarArticuloEditado(int codigo) {
    return storeTogetherOr(ResultadoBorrado::Bloqueado, [&](const Database&) {
        RegArticulo articulo;
        articulo.codigo = codigo;
        return LeerArticulo(articulo) ? BorrarArticulo(articulo) : ResultadoBorrado::NoExiste;
    });
}
