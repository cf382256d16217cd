/*
 * Reads articles as price lines and changes prices and labels in bulk. The three readers of lines
 * go through linesWhere, which puts the user's counter in front of their values as ?1. The two
 * bulk changes run inside storeTogether and also clear sending marks, so that the scales get the
 * new figures and labels.
 */
#include "database/articles/precios.h"

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"
#include "database/articles/filaarticulo.h"
#include "platform/data/scan.h"
#include "platform/text/records.h"

namespace {

// Whoever uses this must bind the user's counter as the first value, wherever the condition stands
// in the statement.
const QString ownCounter = "(?1=0 or codi_ident=?1)";

// `rest` ends the statement, so it may carry "order by" and "limit" behind its condition; its own
// values start at ?2.
QList<LineaPrecio> linesWhere(const QString& rest, const Values& values, const QString& filter = {}) {
    const QString sql = "select codigo, plu, codi_ident, codi_fam, des_plu1, label1, label2, " +
                        ColumnaPrecio() + ", prc100g from articulo where borrado=0 and " + ownCounter +
                        " and " + rest;
    Scan rows(Tienda(), sql, Values{MostradorUsuario()} + values);
    QList<LineaPrecio> lines;
    lines.reserve(rows.count());
    for (const Values& row : rows) {
        // Filtered in Qt, which also treats ñ and Ñ as equal. An empty filter is contained in
        // every text and keeps all rows. A limit in `rest` would count rows before this filter;
        // firstWhere, which sets one, passes no filter.
        if (!row[4].text().contains(filter, Qt::CaseInsensitive)) continue;
        lines.append({int(row[0].whole()), int(row[1].whole()), int(row[2].whole()), int(row[3].whole()),
                      row[4].text(), trimBlanks(row[5].text()), trimBlanks(row[6].text()), row[7].number(),
                      row[8].isTrue()});
    }
    return lines;
}

std::optional<LineaPrecio> firstWhere(const QString& condition, const Values& values) {
    // If several articles match, the one with the lowest rowid is taken.
    const QList<LineaPrecio> lines = linesWhere(condition + " order by rowid limit 1", values);
    return lines.isEmpty() ? std::nullopt : std::optional(lines.first());
}

}  // namespace

QList<int> MostradoresConArticulos() {
    QList<int> counters;
    for (const Values& row :
         Scan(Tienda(),
              "select distinct codi_ident from articulo where borrado=0 and codi_ident is not null and " +
                  ownCounter + " order by 1",
              {MostradorUsuario()}))
        counters.append(int(row[0].whole()));
    return counters;
}

QList<LineaPrecio> ListaPrecios(int mostrador, OrdenPrecios orden, const QString& filtro) {
    // Indexed by OrdenPrecios, so both must keep the same order. A filter of blanks is trimmed to
    // nothing and lists the whole counter.
    const QString columns[] = {"codigo", "plu", "des_plu1", ColumnaPrecio()};
    return linesWhere("codi_ident=?2 order by " + columns[int(orden)], {mostrador}, trimBlanks(filtro));
}

std::optional<LineaPrecio> PrecioPorCodigo(int codigo) { return firstWhere("codigo=?2", {codigo}); }

std::optional<LineaPrecio> PrecioPorPlu(int plu, int mostrador) {
    return firstWhere("plu=?2 and codi_ident=?3", {plu, mostrador});
}

void PasarPreciosALaOtraMoneda() {
    storeTogether([](const Database& shop) {
        // Null, 0 and 1 count as no price in the other currency: with 250 here and 0 there, 250 is
        // copied; 3.5 there stays. The copying has to come before the marking below, which then
        // finds the copied prices equal and leaves their articles unmarked.
        for (const auto& [table, band] : {std::pair("articulo", ""), {"tramos", "1"}, {"tramos", "2"}})
            shop.execute(u"update %1 set %2=%3 where ifnull(%2,0) in (0,1)"_qs.arg(
                QLatin1String(table), otherPriceColumn(band), ColumnaPrecio(band)));
        // The scales have the figures that differ from now on.
        shop.execute(
            "update articulo set tran_plu='', tran_pluKD40='', tran_el='' where borrado=0 and"
            " (precio<>euros or codigo in (select codigo from tramos where borrado=0 and"
            " (precio1<>euros1 or precio2<>euros2)))");
    });
}

void EtiquetarFamilia(int familia, const QString& label1, const QString& label2) {
    // The user's counter is bound first although its condition stands last, for ownCounter refers
    // to it as ?1.
    storeTogether([&](const Database& shop) {
        shop.execute(
            "update articulo set label1=?2, label2=?3, tran_plu='', tran_pluKD40='', tran_el='' where "
            "codi_fam=?4 and " +
                ownCounter,
            {MostradorUsuario(), label1, label2, familia});
    });
}
