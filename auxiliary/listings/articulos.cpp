#include "auxiliary/listings/listados.h"
#include "core/texts/textos.h"
#include "database/articles/filaarticulo.h"

Informe InformeArticulos(int seccion, OrdenArticulos orden) {
    constexpr const char* claves[] = {"codigo", "plu", "des_plu1"};
    const QString precio = ColumnaPrecio();
    return {
        .titulo = Txt::ListadosArticulos,
        .consulta = {u"select codigo,plu,des_plu1,%1,codi_ident,tara,pref,caducidad,codi_pes,tipo_iva "
                     "from articulo where borrado=0 and ? in (0,codi_ident) order by codi_ident,%2,rowid"_qs
                         .arg(precio, claves[orden]),
                     {seccion}},
        .columnas = {{Txt::Codigo, "codigo", 4},
                     {Txt::Plu, "plu", 3},
                     {Txt::Descriptivo, "des_plu1", 13},
                     {Txt::Precio, precio, 6},
                     {Txt::ColumnaMostrador, "codi_ident", 6},
                     {Txt::Tara, "tara", 4},
                     {Txt::ConsumoPreferente, "pref", 6},
                     {Txt::Caducidad, "caducidad", 6},
                     {Txt::Pesado, "codi_pes", 4},
                     {Txt::RotuloIva, "tipo_iva", 4}}};
}

Informe InformeArticulosBalanza() {
    AsegurarTablaTrabajo(AbrirBaseTrabajo(), "consart");
    return {.titulo = Txt::ArticulosBalanza,
            .consulta = {"select * from consart order by Sec,Cod,rowid", {}, Consulta::DeTrabajo},
            .columnas = {{Txt::Codigo, "Cod", 4},
                         {Txt::Plu, "Plu", 3},
                         {Txt::SeccionMaquina, "Sec", 3},
                         {Txt::Subseccion, "Sub", 3},
                         {Txt::Familia, "Fam", 4},
                         {Txt::Precio, "Prc", 4},
                         {Txt::Caducidad, "Cad", 4},
                         {Txt::Tara, "Tara", 4},
                         {Txt::ConsumoPreferente, "Pref", 4},
                         {Txt::RotuloIva, "Iva", 3},
                         {Txt::Pesado, "wgh", 4},
                         {Txt::Etiqueta, "etq", 3},
                         {Txt::CodigosBarras, "ean", 8},
                         {Txt::Descriptivo, "desc0", 8}}};
}

Informe InformeCambiosPrecio() {
    return {.titulo = Txt::CambiosPrecio,
            .consulta = {"select fecha,codi_ident as agrupador,plu,codigo,codi_sub,codi_fam,des_plu1,precio,"
                         "tipo_ven,comentario from log order by codi_ident,plu,codigo,rowid"},
            .columnas = {{Txt::Fecha, "fecha", 8},
                         {Txt::Codigo, "codigo", 6},
                         {Txt::Plu, "plu", 3},
                         {Txt::Subsecciones, "codi_sub", 4},
                         {Txt::Familia, "codi_fam", 4},
                         {Txt::Precio, "precio", 6},
                         {Txt::Pesado, "tipo_ven", 5},
                         {Txt::Descriptivo, "des_plu1", 12},
                         {Txt::Descripcion, "comentario", 12}},
            .grupo = Txt::RotuloMostrador,
            .totales = {{"codi_sub", TotalInforme::Cuenta}},
            .totalGrupo = Txt::TotalCambios};
}

Informe InformeRechazos() {
    return {
        .titulo = Txt::ArticulosRechazados,
        .consulta = {"select distinct tipo_ven,codigo,codi_sub,codi_fam,plu,precio,des_plu1,tara,comentario,"
                     "codi_ident as agrupador,iif(tipo_ven='-1',?,?) as tipo "
                     "from rechazos where tipo_ven in ('-1','0') order by agrupador,plu,codigo",
                     {LeerTextoIdioma(Txt::Si), LeerTextoIdioma(Txt::No)}},
        .columnas = {{Txt::Codigo, "codigo", 4},
                     {Txt::Subsecciones, "codi_sub", 6},
                     {Txt::Familia, "codi_fam", 4},
                     {Txt::Plu, "plu", 3},
                     {Txt::Precio, "precio", 6},
                     {Txt::Pesado, "tipo", 4},
                     {Txt::Descriptivo, "des_plu1", 10},
                     {Txt::Tara, "tara", 4},
                     {Txt::Descripcion, "comentario", 18}},
        .grupo = Txt::RotuloMostrador,
        .totales = {{"des_plu1", TotalInforme::Cuenta}},
        .totalGrupo = Txt::TotalRechazos};
}
