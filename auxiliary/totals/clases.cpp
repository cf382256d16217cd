/*
 * Describes the kinds of grand totals as data: table, title, columns and filters. ClaseDe() picks
 * one of four builders by the number of the type and calls it anew each time, so the description
 * follows Parametros as they are at that moment, and the settings must be read before. The
 * builders share filtrosCon() for the common filters, and moneda() for the caption of the amounts.
 */
#include "auxiliary/totals/clases.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"

namespace {

using enum ColumnaTotales::Clase;

Caption moneda() { return Parametros.MonedaEuro ? "Euros" : Parametros.SimboloMoneda; }

// The common filters go first and in a fixed order, since ngt() cuts the list from the front by
// position.
QList<FiltroTotales> filtrosCon(const QList<FiltroTotales>& propios) {
    const QList<FiltroTotales> comunes = {{FiltroModo, Txt::TipoVenta, "modo"},
                                          {FiltroDesde, Txt::Desde, "fecha", ">="},
                                          {FiltroHasta, Txt::Hasta, "fecha", "<="},
                                          {FiltroSeccion, Txt::RotuloSeccion, "codi_ident"}};
    return comunes + propios;
}

ClaseTotales secciones() {
    // The settings count as numbers here and shift the figures of the columns: with FamiliasFijas
    // on, tiquets gets 1000 - 100 = 900.
    const int x = Parametros.FamiliasFijas, s = Parametros.SubseccionesFijas;
    return {"gtsecs",
            Txt::GrandesTotalesSeccion,
            {{"fecha", Txt::Fecha, 999, 6 - 2 * s},
             {"codi_ident", Txt::RotuloSeccion, 800 - 10 * x, 0},
             {"codi_fam", Txt::Familia, 800, 7 - 2 * s},
             {"txt_fam", Txt::Texto + " " + Txt::Familia, 900, 7 - s, Texto},
             {"tiquets", Txt::Tiquets, 1000 - 100 * x, 7 - s},  // no sum: a ticket counts in each family
             {"operacion", Txt::OperacionesAbreviado, 1200 - 50 * x, 7 - s, Suma},
             {"peso", Txt::Peso, 700, 7, Suma},
             {"unidades", Txt::Unidades, 999 - 50 * x, 7, Suma},
             {"pesetas", moneda(), 700, 7, Suma}},
            filtrosCon({{FiltroFamilia, Txt::Familia, "codi_fam"}})};
}

ClaseTotales articulos() {
    const int x = Parametros.FamiliasFijas, s = Parametros.SubseccionesFijas;
    return {"gtarti",
            Txt::GrandesTotalesArticulo,
            {{"fecha", Txt::Fecha, 999, 7},
             {"codi_ident", Txt::RotuloSeccion, 750, 0},
             {"codi_fam", Txt::Familia, 1100, 5 - x - s},
             {"txt_fam", Caption("Txt. ") + Txt::Familia, 1070, 4 - s, Texto},
             {"codigo", Txt::Codigo, x ? 850 : 1070, 5 - x - s},
             {"plu", "PLU", x ? 700 : 850, 5 - s},
             {"des_plu1", Txt::Descriptivo, x ? 800 : 700, 9 - 2 * x - s, Texto},
             {"operacion", Txt::OperacionesAbreviado, 800, 5 - s, Suma},
             {"unidades", Txt::Unidades, 800, 5 - s, Suma},
             {"peso", Txt::Peso, x ? 1100 : 800, 7, Suma},
             {"pesetas", moneda(), 800, 7, Suma}},
            filtrosCon({{FiltroFamilia, Txt::Familia, "codi_fam"},
                        {FiltroCodigo, Txt::Codigo, "codigo"},
                        {FiltroPlu, "PLU", "plu"}})};
}

ClaseTotales vendedores() {
    // The seller's filter takes the number after FiltroSeccion, in line with its place behind the
    // four common ones.
    return {"gtvend",
            Txt::GrandesTotalesVendedor,
            {{"fecha", Txt::Fecha, 1000, 7},
             {"codi_ident", Txt::RotuloSeccion, 800, 0},
             {"ident_vend", Txt::RotuloVendedor, 800, 7},
             {"nombre", Txt::Vendedores, 1300, 5, Texto},
             {"cancela", "Cancel.", 900, 5},
             {"impor_neg", "Imp.Neg.", 800, 5},
             {"tiquets", Txt::Tiquets, 1000, 5, Suma},
             {"operacion", Txt::OperacionesAbreviado, 1100, 5, Suma},
             {"unidad", Txt::Unidades, 1000, 5, Suma},
             {"peso", Txt::Peso, 800, 7, Suma},
             {"pesetas", moneda(), 800, 7, Suma}},
            filtrosCon({{FiltroSeccion + 1, Txt::RotuloVendedor, "ident_vend"}})};
}

ClaseTotales ngt() {
    // Reads the same table as secciones() but has no filter by mode: mid(FiltroDesde) keeps the
    // list from the start date on. This holds only while the value of FiltroDesde is its place in
    // filtrosCon().
    return {"gtsecs",
            "NGT",  // names the print job and its file
            {{"fecha", Txt::Fecha, 999, 0},
             {"codi_ident", Txt::RotuloSeccion, 800, 0},
             {"pesetas", moneda(), 999, 0, Suma},
             {{}, "N.G.T", 999, 0}},
            filtrosCon({}).mid(FiltroDesde)};
}

}  // namespace

// Can be shorter than columnas: for ngt() it gives fecha, codi_ident and pesetas, three names for
// four columns. Places in the two lists therefore needn't match.
QStringList ClaseTotales::campos() const {
    QStringList nombres;
    for (const ColumnaTotales& columna : columnas)
        if (!columna.campo.isEmpty()) nombres.append(columna.campo);
    return nombres;
}

ClaseTotales ClaseDe(TipoTotales tipo) {
    // The order must follow the values of TipoTotales, which index this array.
    constexpr ClaseTotales (*clases[])() = {secciones, articulos, vendedores, ngt};
    ClaseTotales clase = clases[int(tipo)]();
    // Touches secciones() and articulos(), which list txt_fam whatever the setting; the other two
    // have no such column.
    if (!Parametros.FamiliasFijas)
        clase.columnas.removeIf([](const ColumnaTotales& columna) { return columna.campo == u"txt_fam"; });
    return clase;
}
