/*
 * Builds the listings of the shop's standing tables: scales, sellers, keys, counters and
 * customers. Each function only returns an Informe, a query with its columns; the query runs when
 * PrepararInforme copies its rows. Rows marked borrado are left out throughout. A query behind a
 * grouped listing must name one column agrupador, since the layout groups by it.
 */
#include "auxiliary/listings/listados.h"
#include "core/state/mostradorusuario.h"
#include "core/texts/textos.h"
#include "platform/text/numbers.h"

// A modelo outside the branches of the case gives a null familia, and the where clause then drops
// the row: 200 is listed, 150 is not. A new model therefore needs its own branch here. A
// MostradorUsuario() of 0 lets every counter through.
Informe ListadoEquipos() {
    return {.titulo = Txt::ListadoBalanzas,
            .consulta = {"select distinct numero_eqp,descripcio,codi_ident as agrupador,"
                         "case when modelo<100 then 'Weylo' when modelo=100 then 'N-30' "
                         "when modelo=200 then 'Orbel BX-DVR / N-20' when modelo=400 then 'LQ7 LCD / LQ7' "
                         "end as familia,secc_maqui,iif(modelo<100,prog_eqp,'N/A') as prog_eqp from equipos "
                         "where borrado=0 and familia not null and ? in (0,codi_ident) order by 1,2",
                         {MostradorUsuario()}},
            .columnas = {{Txt::NumeroBalanza, "numero_eqp", 12},
                         {Txt::Descripcion, "descripcio", 12},
                         {Txt::Tipo, "familia", 12},
                         {Txt::SeccionMaquina, "secc_maqui", 12},
                         {Txt::DireccionIp, "prog_eqp", 12}},
            .grupo = Txt::RotuloMostrador};
}

Informe ListadoVendedores() {
    return {.titulo = Txt::Vendedores,
            .consulta = {"select ident_vend,nombre,tec_vend,codi_ident as agrupador from vendedor "
                         "where borrado=0 order by rowid"},
            .columnas = {{Txt::Codigo, "ident_vend", 12},
                         {Txt::Nombre, "nombre", 12},
                         {Txt::Tecla, "tec_vend", 12}},
            .grupo = Txt::ColumnaMostrador};
}

Informe ListadoTeclas(const QString& argumento) {
    // The first character picks the kind and the rest is the number: "012" means scale 12, "13"
    // means counter 3.
    const bool deBalanza = argumento.startsWith(u'0');
    const QString numero = argumento.mid(1);
    // A scale shows its counter's keys where it has none of its own.
    const QString suyas =
        deBalanza ? "(numero_eqp=?1 or (ifnull(numero_eqp,0)=0 and codi_ident=(select codi_ident"
                    " from equipos where borrado=0 and numero_eqp=?1) and not exists (select 1 from"
                    " teclas o where o.borrado=0 and o.numero_eqp=?1 and o.tabla=t.tabla"
                    " and (o.codi_tec=t.codi_tec or o.codigo=t.codigo))))"
                  : "numero_eqp is null and codi_ident=?1";
    // ?1 is numbered because the condition for a scale uses the one bound value three times. There
    // a counter's key gives way when the scale has one in the same tabla with the same codi_tec or
    // the same codigo.
    return {
        .titulo = Txt::Teclas + "-" + (deBalanza ? Txt::RotuloBalanza : Txt::RotuloMostrador) + " " + numero,
        .consulta = {u"select tabla,codi_tec,codigo,plu,desc_plu from teclas t where borrado=0 and %1 "
                     "order by rowid"_qs.arg(suyas),
                     {leadingNumber(numero)}},
        .columnas = {{Txt::JuegoTeclas, "tabla", 8},
                     {Txt::Tecla, "codi_tec", 8},
                     {Txt::Codigo, "codigo", 8},
                     {"plu", "plu", 8},
                     {Txt::Texto, "desc_plu", 12}}};
}

// Grouped by kind of machine, not by counter, so agrupador comes from enviardatos; a value the
// case doesn't know gives null and leaves the row out.
Informe ListadoMostradores() {
    return {.titulo = Txt::ListadoMostradores,
            .consulta = {"select distinct codi_ident,secc_maqui,descripcio,case enviardatos "
                         "when 'GA' then 'Weylo' when 'KD40' then 'KD40' when 'ZEMON' then 'N-20' "
                         "when 'ZEMOL' then 'Orbel BX-DVR' when 'ZEMOP' then 'LQ7 LCD / LQ7' "
                         "when 'TODOS' then 'Sorbel+KD40' end as agrupador from seccion "
                         "where borrado=0 and agrupador not null and ? in (0,codi_ident) order by 1,2",
                         {MostradorUsuario()}},
            .columnas = {{Txt::ColumnaMostrador, "codi_ident", 12},
                         {Txt::SeccionMaquina, "secc_maqui", 12},
                         {Txt::Descripcion, "descripcio", 12}},
            .grupo = Txt::Tipo};
}

// No campo is given, so PrepararInforme names the columns by place: the first six of cliente.
// Another column order in that table would put other data under these captions.
Informe ListadoClientes() {
    return {.titulo = Txt::Clientes,
            .consulta = {"select * from cliente where borrado=0 order by rowid"},
            .columnas = {{Txt::Codigo, {}, 8},
                         {Txt::Nombre, {}, 8},
                         {Txt::Texto + " 1", {}, 10},
                         {Txt::Texto + " 2", {}, 10},
                         {Txt::Texto + " 3", {}, 10},
                         {Txt::Texto + " 4", {}, 10}}};
}
