/*
 * Changes an article's position and deletes key rows, and supplies the SQL condition that tells a
 * scale's rows from a counter's. Position and row are separate steps: neither function calls the
 * other, so a caller that moves an article has to do both.
 */
#include "database/master/teclas.h"

#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "platform/files/paths.h"

ResultadoTecla AsignarPosicionArticulo(const RegTecla& tecla, bool quitar) {
    if (tecla.codigo == 0) return ResultadoTecla::SinArticulo;
    const Database shop = AbrirBaseDatos();
    Recordset article = shop.query(
        "select codi_fam, posicion, tran_plu from articulo where codigo=? and borrado=0", {tecla.codigo});
    if (article.eof()) return ResultadoTecla::SinArticulo;
    if (article["codi_fam"].whole() != tecla.tabla) return ResultadoTecla::OtraFamilia;
    const int place = quitar ? 0 : tecla.codi_tec;
    // An unchanged position isn't stored, which spares the article a needless mark for the next
    // send.
    if (article["posicion"].number() != place)
        storeRow(article, {{"posicion", place}, {"tran_plu", PorEnviar}});
    return ResultadoTecla::Hecho;
}

// A scale's row also carries its counter in `codi_ident`, so a counter's rows must be told by
// having no scale, null or 0.
QString TeclasPropias(bool deEquipo) {
    return deEquipo ? "numero_eqp=?" : "ifnull(numero_eqp,0)=0 and codi_ident=?";
}

ResultadoTecla BorrarTecla(const RegTecla& tecla) {
    if (tecla.numero_eqp != 0 && tecla.mostrador != 0) return ResultadoTecla::EquipoYMostrador;
    const Database shop = AbrirBaseDatos();
    const bool ofScale = tecla.numero_eqp != 0;
    // The comparison is 1 for the row of the given article, which therefore comes first if a key
    // has several rows.
    Recordset key =
        shop.query("select * from teclas where borrado=0 and tabla=? and codi_tec=? and " +
                       TeclasPropias(ofScale) + " order by codigo=? desc",
                   {tecla.tabla, tecla.codi_tec, ofScale ? tecla.numero_eqp : tecla.mostrador, tecla.codigo});
    // `tran_tecKD40` holds the section's number as text, as `writeKey` stores it. This search
    // ignores the owner and `borrado`.
    if (key.eof())
        key = shop.query("select * from teclas where tran_tecKD40=? and tabla=? and codi_tec=?",
                         {QString::number(tecla.grupo), tecla.tabla, tecla.codi_tec});
    if (key.eof()) return ResultadoTecla::NoExiste;
    Columns columns{{"borrado", true}, {"tran_tec", NoEnviado}};
    // Where families keep their places, a deleted key still names its article.
    if (!hasMarker("test.tst")) columns.append({"codigo", 0});
    storeRow(key, columns);
    return ResultadoTecla::Hecho;
}
