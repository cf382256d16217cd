/*
 * Answers what the article windows list, count and check. The queries built on visibles take the
 * user's counter as their first value, and 0 there lifts the restriction to one counter.
 * PluValidoConcentrador stands apart: it measures a PLU against the settings of the concentrator
 * and reads only the counter's section from the shop.
 */
#include "database/articles/listas.h"

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"
#include "database/articles/filaarticulo.h"
#include "platform/data/scan.h"

namespace {

// ?1 occurs twice but is bound once, so conditions added behind it start at ?2.
const QString visibles = " from articulo where borrado=0 and (?1=0 or codi_ident=?1)";

QStringList numbers(const QString& sql, const Values& values = {}) {
    QStringList all;
    for (const Values& row : Scan(Tienda(), sql, values)) all.append(row[0].text());
    return all;
}

}  // namespace

QList<ArticuloEnLista> ListaArticulos(OrdenLista orden) {
    // Indexed by OrdenLista, so both must keep the same order. The code comes second to give
    // articles with equal PLU or name a fixed order.
    constexpr const char* columns[] = {"codigo", "plu,codigo", "des_plu1,codigo"};
    const QString sql =
        "select codigo,plu,des_plu1,codi_ident" + visibles + " order by " + columns[int(orden)];
    QList<ArticuloEnLista> all;
    for (const Values& row : Scan(Tienda(), sql, {MostradorUsuario()}))
        all.append({int(row[0].whole()), int(row[1].whole()), row[2].text(), int(row[3].whole())});
    return all;
}

QStringList CodigosArticulos() {
    return numbers("select codigo" + visibles + " order by codigo", {MostradorUsuario()});
}

QStringList PlusDeMostrador(int mostrador) {
    if (mostrador <= 0) return {"0"};
    return numbers("select plu" + visibles + " and codi_ident=?2 order by plu",
                   {MostradorUsuario(), mostrador});
}

MostradoresDeArticulos MostradoresParaArticulos() {
    const QString own = QString::number(MostradorUsuario());
    if (MostradorUsuario() != 0) return {{own}, own};
    // An article with counter 0 is listed under its section: codi_ident 0 and secc_maqui 4 give
    // "4". The union drops duplicates, and a shop with neither articles nor sections gets "1".
    QStringList all = numbers(
        "select coalesce(nullif(codi_ident,0),secc_maqui,0) from articulo where borrado=0 "
        "union select codi_ident from seccion where borrado=0 order by 1");
    if (all.isEmpty()) all = {"1"};
    // min gives null when no section is live; then the first number of the list stands in.
    const Value live = Tienda().value("select min(codi_ident) from seccion where borrado=0");
    return {all, live.isNull() ? all.first() : live.text()};
}

std::optional<int> ContarArticulos(int mostrador) {
    const Database shop = Tienda();
    const Value section = shop.value(
        "select secc_maqui from seccion where codi_ident=? order by borrado desc,rowid", {mostrador});
    // An unknown counter gives no value, which callers can tell from a count of 0.
    if (section.isNull()) return {};
    return int(shop.value("select count(*)" + visibles + " and secc_maqui=?2", {MostradorUsuario(), section})
                   .whole());
}

bool PluValidoConcentrador(int mostrador, int plu) {
    if (!Parametros.UsarKD40 || !Parametros.UsarJ4J5) return true;
    if (Parametros.J4Cod == 1) return plu <= 6999;
    constexpr struct {
        // Chosen by SeccionesJ4J5. With 0, sections 1 to 3 take PLUs up to 998 and section 6 up to
        // 499; with 2, sections 1 to 7 go up to 398 and section 8 up to 499.
        int sections, highest, packing;
    } divisions[] = {{3, 998, 6}, {5, 598, 6}, {7, 398, 8}};
    constexpr int highestForPacking = 499;
    // The cast turns a negative setting into a huge number, so this one test covers both ends of
    // the table.
    if (size_t(Parametros.SeccionesJ4J5) >= std::size(divisions)) return true;
    const auto& division = divisions[Parametros.SeccionesJ4J5];
    const qint64 section = SeccionDeMostrador(Tienda(), mostrador).whole();
    // Must be asked first: the packing section lies beyond the divided ones, where the next line
    // lets every PLU pass.
    if (section == division.packing) return plu <= highestForPacking;
    return section < 1 || section > division.sections || plu <= division.highest;
}
