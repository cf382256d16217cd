/*
 * Builds the listings of sales: lines by weight, totals by seller, discounts and totals by hour.
 * Each function returns a query on the shop's tables with its columns, which PrepararInforme later
 * runs and lays out. The figures by seller and by hour are listed as the tables hold them; only
 * the discounts get sums from the layout. The grouped listings name their group column agrupador.
 */
#include "auxiliary/listings/listados.h"
#include "core/texts/textos.h"

// A line is left out when lincan is set or stpetic has bit 64 or 128, since & binds before or: a
// stpetic of 65 gives 64 and goes, 5 gives 0 and stays. Nulls count as 0; without ifnull they
// could make the whole condition null and lose the line.
Informe InformeLineasPeso() {
    return {
        .titulo = Txt::VentasPorPeso,
        .consulta = {"select date,hour,nume,numbal,secc,code,plu,vendor,price,amount,codi_pes from tickets "
                     "where codi_pes='0' and not (ifnull(lincan,0) or ifnull(stpetic,0)&192) order by rowid"},
        .columnas = {{Txt::Fecha, "date", 8},
                     {Txt::Hora, "hour", 8},
                     {Txt::Tiquet, "nume", 5},
                     {Txt::RotuloBalanza, "numbal", 5},
                     {Txt::ColumnaMostrador, "secc", 5},
                     {Txt::Codigo, "code", 6},
                     {Txt::Plu, "plu", 5},
                     {Txt::Vendedores, "vendor", 6},
                     {Txt::Precio, "price", 6},
                     {Txt::Importe, "amount", 5}}};
}

// Former versions left the refunds at 0 in gtInfVen: their amounts come from the grand totals of sellers.
Informe ListadoTotalesVendedor() {
    // The subquery looks in gtvend for the same date, mode, seller and counter. Where it finds no
    // row, or a null amount, the row's own imporNeg stands.
    return {.titulo = Txt::Vendedores,
            .consulta = {"select ident_vend,secc_maqui,imporCod,operCod,imporDir,operDir,imporCan,operCan,"
                         "ifnull((select impor_neg from gtvend v where v.fecha=i.fecha and v.modo=i.modo and "
                         "v.ident_vend=i.ident_vend and v.codi_ident=i.codi_ident),imporNeg) as imporNeg,"
                         "operNeg,codi_ident as agrupador from gtInfVen i order by ident_vend,rowid"},
            .columnas = {{Txt::Codigo, "ident_vend", 5},
                         {Txt::ImportePorCodigo, "imporCod", 6},
                         {Txt::OperacionesPorCodigo, "operCod", 7},
                         {Txt::ImporteDirecto, "imporDir", 6},
                         {Txt::OperacionesDirectas, "operDir", 7},
                         {Txt::ImporteCancelado, "imporCan", 6},
                         {Txt::OperacionesCanceladas, "operCan", 7},
                         {Txt::ImporteNegativo, "imporNeg", 6},
                         {Txt::OperacionesNegativas, "operNeg", 7}},
            .grupo = Txt::ColumnaMostrador};
}

// agrupador joins counter, day and seller: counter 2, seller 7 and the fifth of March give
// 02-05/03/, the year's last two digits and -0007. The substr relies on a fecha that begins with a
// four-digit year. Unlike <>, "is not" also keeps rows whose typtic is null.
Informe ListadoDescuentos() {
    return {.titulo = Txt::Descuento,
            .consulta =
                {"select printf('%02d-%s%s-%04d',seccion,strftime('%d/%m/',fecha),substr(fecha,3,2),vended) "
                 "as agrupador,fecha,nume,vended,importeBruto,importeNeto from descuentos "
                 "where typtic is not 14 order by fecha,vended,nume,rowid"},
            .columnas = {{Txt::Fecha, "fecha", 11},
                         {Txt::NumeroTiquet, "nume", 11},
                         {Txt::Vendedores, "vended", 11},
                         {Txt::ImporteBruto, "importeBruto", 11},
                         {Txt::ImporteNeto, "importeNeto", 11}},
            .grupo = "Mos.-Fecha-Vend.",
            .totales = {{"importeBruto"}, {"importeNeto"}},
            .totalGrupo = Txt::GrandesTotalesSeccion,
            .totalGeneral = Txt::TotalGeneral};
}

// Thirteen columns of 4 take 52 of the page's 60 units, so two more of that width would still fit.
// The date itself serves as agrupador, and the rows come by hour.
Informe ListadoTotalesHora() {
    return {.titulo = Txt::TotalesPorHoras,
            .consulta = {"select fecha as agrupador,hora,operaciones,operaciones_can,operaciones_neg,importe,"
                         "importe_can,importe_neg,peso,peso_can,peso_neg,unidades,unidades_can,unidades_neg "
                         "from gthora order by hora,rowid"},
            .columnas = {{Txt::ColumnaHora, "hora", 4},
                         {Txt::ColumnaOperaciones, "operaciones", 4},
                         {Txt::ColumnaOperacionesCanceladas, "operaciones_can", 4},
                         {Txt::ColumnaOperacionesNegativas, "operaciones_neg", 4},
                         {Txt::ColumnaImporte, "importe", 4},
                         {Txt::ColumnaImporteCancelado, "importe_can", 4},
                         {Txt::ColumnaImporteNegativo, "importe_neg", 4},
                         {Txt::ColumnaPeso, "peso", 4},
                         {Txt::ColumnaPesoCancelado, "peso_can", 4},
                         {Txt::ColumnaPesoNegativo, "peso_neg", 4},
                         {Txt::ColumnaUnidades, "unidades", 4},
                         {Txt::ColumnaUnidadesCanceladas, "unidades_can", 4},
                         {Txt::ColumnaUnidadesNegativas, "unidades_neg", 4}},
            .grupo = Txt::Fecha};
}
