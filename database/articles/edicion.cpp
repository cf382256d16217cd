/*
 * Stores what the article editor hands over, merged with what the shop holds by then. Three
 * records meet: the edited one, the one read for display and the one stored now. Where the first
 * two agree, the user changed nothing and the stored value wins. The merged record is then written
 * whole, and lines and texts follow only if it was accepted.
 */
#include "database/articles/edicion.h"

#include "core/shop/tienda.h"
#include "database/articles/columns.h"
#include "database/articles/filaarticulo.h"
#include "platform/files/paths.h"

namespace {

constexpr double RegArticulo::*bandValues[] = {&RegArticulo::tramo1, &RegArticulo::tramo2,
                                               &RegArticulo::precio_tramo1, &RegArticulo::precio_tramo2};

// An absent band is 0 or -1.
bool sameBands(const RegArticulo& a, const RegArticulo& b) {
    for (const auto member : bandValues)
        if (std::max(a.*member, 0.0) != std::max(b.*member, 0.0)) return false;
    return true;
}

void takeUntouched(RegArticulo& edited, const RegArticulo& read, const RegArticulo& stored) {
    for (const ArticleColumn& column : articleColumns())
        if (column.of(edited) == column.of(read)) column.fill(edited, column.of(stored));
    if (edited.precio == read.precio) edited.precio = stored.precio;
    if (edited.por_unidades == read.por_unidades) edited.por_unidades = stored.por_unidades;
    // The four band values move as one set: if the user changed one of them, all four stay as
    // edited.
    if (sameBands(edited, read) && !sameBands(stored, read))
        for (const auto member : bandValues) edited.*member = stored.*member;
}

}  // namespace

ResultadoArticulo GuardarArticuloEditado(ArticuloEditado editado) {
    RegArticulo& articulo = editado.articulo;
    return storeTogetherOr(ResultadoArticulo::Bloqueado, [&](const Database& shop) {
        if (articulo.codigo != 0 && !ArticuloVivo(shop, articulo.codigo).eof()) {
            RegArticulo stored;
            stored.codigo = articulo.codigo;
            // Without `leido` the editor meant a new article, so it must not overwrite a stored
            // one. An article hidden from the user gives the same answer.
            if (!editado.leido || !LeerArticulo(stored)) return ResultadoArticulo::CodigoOcupado;
            takeUntouched(articulo, *editado.leido, stored);
        }
        if (hasMarker("famplu.pos")) articulo.posicion = articulo.plu;
        const ResultadoArticulo saved = GuardarArticulo(articulo, true);
        if (Aceptado(saved) && editado.lineas) GuardarLineas2040(articulo, *editado.lineas);
        if (Aceptado(saved) && !editado.textos.isEmpty())
            GuardarTextosArticulo(articulo.codigo, editado.textos);
        return saved;
    });
}

ResultadoBorrado BorrarArticuloEditado(int codigo) {
    return storeTogetherOr(ResultadoBorrado::Bloqueado, [&](const Database&) {
        RegArticulo articulo;
        articulo.codigo = codigo;
        // Reading comes first because it checks what the user may see; BorrarArticulo() doesn't.
        return LeerArticulo(articulo) ? BorrarArticulo(articulo) : ResultadoBorrado::NoExiste;
    });
}
