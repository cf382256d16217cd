/*
 * Describes the tables of totals as data, with the functions that make their new rows.
 * TotalesPendientes groups lines by `valoresClave`, adds their sums to the row that `clave` finds,
 * and calls `filaNueva` only if there is none. Names and prices are therefore read when a row is
 * made and stay as they were then. A new row must hold the same key values that `clave` looks for,
 * or the next update would miss it and add another.
 */
#include "scale/collect/tablastotales.h"

#include "core/state/estado.h"
#include "database/articles/familiaausente.h"
#include "database/articles/filaarticulo.h"

namespace totales {
namespace {

// What a new row tells besides its sums.

Value nombreFamilia(const Database& tienda, const Apunte& apunte) {
    // The comparison gives 0 or 1, so a family at FamiliaBorrada sorts last and lends its name
    // only when no other row has the code.
    return tienda
        .value("select txt_fam from fam_code where codi_fam=? order by posicion is ?",
               {apunte.familia, FamiliaBorrada})
        .text();
}

Value nombreSubfamilia(const Database& tienda, const Apunte& apunte) {
    // Looked up at the article's counter, not the ticket's: the number of a sub-family only has a
    // meaning together with its counter.
    return tienda
        .value("select txt_sub from sub_code where codi_ident=? and codi_sub=?",
               {apunte.delArticulo, apunte.subfamilia})
        .text();
}

Columns seccionNueva(const Database& tienda, const Apunte& apunte) {
    return {{"fecha", apunte.tique.fecha},
            {"codi_ident", apunte.mostrador},
            {"codi_sub", apunte.subfamilia},
            {"codi_fam", apunte.familia},
            {"Modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion},
            {"txt_fam", nombreFamilia(tienda, apunte)},
            {"txt_sub", nombreSubfamilia(tienda, apunte)}};
}

// Starts from the columns of a section row and adds those of the article.
Columns articuloNuevo(const Database& tienda, const Apunte& apunte) {
    const RegLineaTique& linea = apunte.linea;
    // Other systems know an article by its own counter and its PLU there, and expect it once.
    Apunte suyo = apunte;
    // The key of gtarti holds no counter, so the row is still found after this change.
    suyo.mostrador = apunte.delArticulo;
    Columns fila = seccionNueva(tienda, suyo);
    fila += {"codigo", linea.Code};
    // There is no article to ask, so the line's own data stand in, and no price to compare with.
    if (!apunte.conArticulo)
        return fila + Columns{{"plu", linea.plu},   {"des_plu1", linea.nombre},  {"tara", 0},
                              {"caducidad", 0},     {"tipo_iva", linea.tipoIva}, {"precio", linea.precio},
                              {"modificado", false}};
    // Ends like the query in `apunteDe`, so it picks the same row among several with one code.
    // Only the first is read.
    Recordset articulo = tienda.query(
        "select plu,des_plu1,tara,caducidad,tipo_iva,precio,euros,art_cb" + articuloDe, {linea.Code});
    const Value precio = articulo[ColumnaPrecio()];
    // The chain's sales file takes the bar code from here.
    if (Rutas.ConEnlaceMaj())
        for (ColumnValue& columna : fila)
            if (columna.name == std::string_view("txt_sub")) columna.value = articulo["art_cb"].text();
    // `modificado` comes from the line that makes the row: an article at 10 sold at 9 gives true.
    // Later lines of the day only change the sums.
    return fila + Columns{{"plu", articulo["plu"]},
                          {"des_plu1", articulo["des_plu1"]},
                          {"tara", articulo["tara"]},
                          {"caducidad", articulo["caducidad"]},
                          {"tipo_iva", articulo["tipo_iva"]},
                          {"precio", precio},
                          {"modificado", precio.number() != linea.precio}};
}

Columns vendedorNuevo(const Database& tienda, const Apunte& apunte) {
    // A seller who is unknown or deleted gets a single space as name.
    const QString nombre =
        tienda.value("select nombre from vendedor where ident_vend=? and borrado=0", {apunte.tique.vended})
            .text();
    return {{"fecha", apunte.tique.fecha},
            {"ident_vend", apunte.tique.vended},
            {"codi_ident", apunte.mostrador},
            {"Modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion},
            {"nombre", nombre.isEmpty() ? " " : nombre},
            {"total", 0}};
}

Columns horaNueva(const Database&, const Apunte& apunte) {
    // Holds the full time of the first ticket, while the key compares only the hour: a row made at
    // 09:47 also takes a ticket of 09:05.
    return {{"fecha", apunte.tique.fecha},
            {"hora", apunte.tique.hora},
            {"seccion", 0},
            {"equipo", 0},
            {"vendedor", 0}};
}

Columns informeNuevo(const Database&, const Apunte& apunte) {
    return {{"fecha", apunte.tique.fecha},
            {"ident_vend", apunte.tique.vended},
            {"codi_ident", apunte.mostrador},
            {"modo", apunte.tique.typtic},
            {"secc_maqui", apunte.tique.seccion}};
}

// Shared by gtvend and gtInfVen, whose `clave` ask for the same columns in this order. The fourth
// number stays 0 and is cut off before the query.
ClaveTotales claveVendedor(const Apunte& apunte) {
    return {apunte.tique.vended, apunte.mostrador, apunte.tique.typtic};
}

}  // namespace

// The order matters: with SoloTotalesSeccion only the first entry is used.
const std::vector<TablaTotales>& tablas() {
    // A `Tiques` sum names no classes, so no line adds to it; `filaDe` counts it. Classes joined
    // with a form need both: `Vendida | ConCodigo` takes sold lines that have an article. A refund
    // of -5 adds -5 to `pesetas` in gtvend but 5 to `impor_neg`, which drops the sign.
    static const std::vector<TablaTotales> todas = {
        {"gtsecs",
         "fecha=? and codi_ident=? and codi_sub=? and codi_fam=? and modo=?",
         [](const Apunte& a) -> ClaveTotales {
             // Bound after the day, in the order of the question marks above.
             return {a.mostrador, a.subfamilia, a.familia, a.tique.typtic};
         },
         seccionNueva,
         Vendida,
         false,
         {{"tiquets", Tiques},
          {"operacion", Lineas, Vendida},
          {"peso", Peso, Vendida},
          {"unidades", Unidades, Vendida},
          {"pesetas", Importe, Vendida}}},
        {"gtarti",
         "fecha=? and codigo=? and modo=? and (codigo<>0 or secc_maqui=?)",
         [](const Apunte& a) -> ClaveTotales {
             // The SQL heeds the section only for code 0, but in memory it is always part of the
             // key. An article sold in two sections thus gives two pending rows, which reach the
             // same row of the table one after the other.
             return {a.linea.Code, a.tique.typtic, a.tique.seccion};
         },
         articuloNuevo,
         Vendida,
         false,
         {{"operacion", Lineas, Vendida},
          {"peso", Peso, Vendida},
          {"unidades", Unidades, Vendida},
          {"pesetas", Importe, Vendida}}},
        {"gtvend",
         "fecha=? and ident_vend=? and codi_ident=? and modo=?",
         claveVendedor,
         vendedorNuevo,
         Todas,
         true,
         {{"tiquets", Tiques},
          {"operacion", Lineas, Todas},
          {"peso", Peso, Vendida},
          {"unidad", Unidades, Vendida},
          {"pesetas", Importe, Vendida},
          {"cancela", Lineas, Cancelada},
          {"totcance", Importe, Cancelada},
          {"supertot", Importe, Cancelada},
          {"impor_neg", ImporteSinSigno, Devolucion}}},
        {"gthora",
         "fecha=? and cast(strftime('%H',hora) as integer)=?",
         [](const Apunte& a) -> ClaveTotales { return {a.tique.hora.hour()}; },
         horaNueva,
         Todas,
         true,
         {{"tiquet", Tiques},
          {"operaciones", Lineas, Venta},
          {"importe", Importe, Venta},
          {"peso", Peso, Venta},
          {"unidades", Unidades, Venta},
          {"operaciones_can", Lineas, Cancelada},
          {"importe_can", Importe, Cancelada},
          {"peso_can", Peso, Cancelada},
          {"unidades_can", Unidades, Cancelada},
          {"operaciones_neg", Lineas, Devolucion},
          {"importe_neg", Importe, Devolucion},
          {"peso_neg", Peso, Devolucion},
          {"unidades_neg", Unidades, Devolucion}}},
        {"gtInfVen",
         "fecha=? and ident_vend=? and codi_ident=? and modo=?",
         claveVendedor,
         informeNuevo,
         Todas,
         true,
         {{"imporCod", Importe, Vendida | ConCodigo},
          {"operCod", Lineas, Vendida | ConCodigo},
          {"imporDir", Importe, Vendida | SinCodigo},
          {"operDir", Lineas, Vendida | SinCodigo},
          {"imporuni", Importe, Vendida | PorUnidad},
          {"operuni", Lineas, Vendida | PorUnidad},
          {"imporpeso", Importe, Vendida | Pesada},
          {"operpeso", Lineas, Vendida | Pesada},
          {"imporCan", Importe, Cancelada},
          {"operCan", Lineas, Cancelada},
          {"imporNeg", ImporteSinSigno, Devolucion},
          {"operNeg", Lineas, Devolucion}}},
    };
    return todas;
}

}  // namespace totales
