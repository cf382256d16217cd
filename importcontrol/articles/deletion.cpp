/*
 * Marks articles as deleted and unsent instead of removing their rows, either one by one or all
 * except a given set of codes. DarDeBajaArticulo() then lets leaveSection() see whether the
 * article's section still serves both scale systems; DarDeBajaLosDemas() doesn't, but removes the
 * keys and gives a list line for each article newly deleted.
 */
#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/articles.h"

using enum CampoImport;

namespace {

// The next send takes such an article off the scales.
const Columns gone{
    {"borrado", true}, {"tran_plu", NoEnviado}, {"tran_pluKD40", NoEnviado}, {"tran_ep", QString(60, u' ')}};

// With its last article for both scale systems, a section of the scales stops being one for both.
void leaveSection(const Database& shop, const Value& counter, int code) {
    const Value section = SeccionDeMostrador(shop, counter);
    // Asked first: the other question reads all articles.
    Recordset counters =
        shop.query("select * from seccion where secc_maqui=? and borrado=0 and multiple=1", {section});
    if (counters.eof()) return;
    // One live article with a balenv other than 0 keeps the section as it is. The article being
    // deleted must already be stored as such, or it would count here itself.
    if (!shop.value("select 1 from articulo where secc_maqui=? and borrado=0 and balenv<>0", {section})
             .isNull())
        return;
    for (Recordset& row : counters) {
        Columns columns{{"multiple", -1}};
        if (row["enviardatos"].text() == u"GA") columns.append(ColumnValue{"tran_secKD40", NoEnviado});
        if (row["enviardatos"].text() == u"KD40") columns.append(ColumnValue{"tran_sec", NoEnviado});
        storeRow(row, columns);
    }
    shop.execute("update teclas set borrado=-1, tran_tec='', tran_tecKD40='' where codigo=?", {code});
}

}  // namespace

bool namesNoCounter(const Database& shop, const RegArticuloImport& record) {
    // A line without a counter never counts as naming an unknown one.
    return record.given(MOS) &&
           shop.value("select 1 from seccion where codi_ident=? and borrado=0", {record.value(MOS)}).isNull();
}

bool DarDeBajaArticulo(const ImportRun& run, RegArticuloImport& record, bool byPlu) {
    const Database& shop = run.shop;
    // Without that column, the article's own counter counts.
    if (namesNoCounter(shop, record)) return false;
    // When no article is found for the PLU and counter, the code becomes 0.
    if (byPlu || (run.markers.tiendamt && record.whole(COD) == 0))
        record.set(COD, BuscarCodigoPorPlu(shop, record.whole(MOS), record.whole(PLU)).value_or(0));
    Recordset article = ArticuloVivo(shop, record.whole(COD));
    if (article.eof()) return false;
    storeRow(article, gone);
    leaveSection(shop, article["codi_ident"], record.whole(COD));
    return true;
}

QStringList DarDeBajaLosDemas(const Database& shop, const QSet<int>& staying) {
    QStringList lines;
    for (Recordset& row :
         shop.query("select codigo,plu,borrado,tran_plu,tran_pluKD40,tran_ep from articulo")) {
        const Value code = row["codigo"];
        if (staying.contains(int(code.whole()))) continue;
        // Keys go even for articles that were deleted earlier; those get no second line in the
        // list.
        shop.execute("delete from teclas where codigo=?", {code});
        if (row["borrado"].isTrue()) continue;
        storeRow(row, gone);
        lines.append(listLine(code.whole(), row["plu"].whole(), "BAJA"));
    }
    return lines;
}
