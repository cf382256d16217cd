/*
 * Shared steps on the rows of `articulo`: finding them, turning them into a RegArticulo and
 * setting prices, stamps and send flags. The functions that set columns expect a row that the
 * caller has opened for editing and will update. Deleted articles keep their rows, so a lookup
 * must ask for borrado=0 unless it wants those as well.
 */
#include "database/articles/filaarticulo.h"

#include <QDateTime>

#include "core/convert/conversiones.h"
#include "core/shop/tienda.h"
#include "core/state/parametros.h"

QString ColumnaPrecio(const QString& band) { return (Parametros.MonedaEuro ? "euros" : "precio") + band; }
QString otherPriceColumn(const QString& band) { return (Parametros.MonedaEuro ? "precio" : "euros") + band; }

void putPrice(Recordset& row, double price, const QString& band) {
    put(row, ColumnaPrecio(band), price);
    put(row, otherPriceColumn(band), FactorConversionPrecio(price));
}

void putPackingTare(Recordset& row, double tare) {
    // Once the row held the new tare the two would be equal and the packing tare would never
    // follow. A tare going from 5 to 8 sets 8 for packing; storing 8 again keeps a 6 that a scale
    // has set.
    if (row["tara"].isNull() || row["tara"].number() != tare) put(row, "tara_envasado", tare);
}

QString saleForm(const RegArticulo& articulo) { return articulo.por_unidades ? "U" : "W"; }

// Looks for the opposite letter instead of any inequality, so a column with neither letter doesn't
// count as a change.
bool saleFormDiffers(const Value& stored, const RegArticulo& articulo) {
    return stored == Value(articulo.por_unidades ? "W" : "U");
}

void markToSend(Recordset& row, std::initializer_list<const char*> flags) {
    for (const char* flag : flags) put(row, flag, NoEnviado);
}

void SellarCambio(Recordset& row) {
    const QDateTime now = QDateTime::currentDateTime();
    const QDate day = now.date();
    const QTime time = now.time();
    // Each part takes two digits: the 9th at 14:05 ends the stamp in 091405. With the year in
    // front it can exceed a 32-bit int.
    qint64 stamp = 0;  // yymmddhhmm
    for (const int part : {day.year(), day.month(), day.day(), time.hour(), time.minute()})
        stamp = stamp * 100 + part % 100;
    row["prc3"] = stamp;
}

QString BarrasEnUso(const RegArticulo& articulo) {
    bool named = !articulo.art_cbtipo.isEmpty();
    QString last = named ? articulo.art_cbtipo : "0";
    // A later code replaces an earlier one in `last`. With type "1" named but art_cb8 empty, and
    // both other codes given, `last` goes from "2" to "5" and "5" is the result. A named type
    // outside these three is returned as it is.
    for (const auto& [type, code] :
         {std::pair("1", &articulo.art_cb8), {"2", &articulo.art_cb}, {"5", &articulo.art_cb128}}) {
        if (!code->isEmpty()) {
            last = type;
        } else if (articulo.art_cbtipo == QLatin1String(type)) {
            named = false;
        }
    }
    return named ? articulo.art_cbtipo : last;
}

Columns columnasEan13(Recordset& row, const QString& codigo) {
    RegArticulo article;
    // Only the bar code columns are filled, as BarrasEnUso() looks at no others.
    for (const ArticleColumn& column : articleColumns())
        if (column.groups == BarCodes) column.fill(article, row[column.name]);
    // A type such as "0" without any code would otherwise stay in force; cleared, it gives way to
    // "2", the type of the new code.
    if (article.art_cb.isEmpty() && article.art_cb8.isEmpty() && article.art_cb128.isEmpty())
        article.art_cbtipo.clear();
    article.art_cb = codigo;
    return {{"art_cb", codigo}, {"art_cbtipo", BarrasEnUso(article)}};
}

Value SeccionDeMostrador(const Database& shop, const Value& mostrador) {
    // The lowest rowid decides when several live rows share the counter.
    return shop.value("select secc_maqui from seccion where codi_ident=? and borrado=0 order by rowid",
                      {mostrador});
}

Recordset ArticuloVivo(const Database& shop, int codigo) {
    return shop.query("select * from articulo where codigo=? and borrado=0", {codigo});
}

Recordset ArticuloVivoOBorrado(const Database& shop, int codigo) {
    // The comparison gives 0 for live rows and 1 for deleted ones, so a deleted row comes first
    // only when no live one exists.
    return shop.query("select * from articulo where codigo=? order by borrado<>0, rowid", {codigo});
}

bool TienePrecio(const Database& shop, int codigo) {
    Recordset row = ArticuloVivo(shop, codigo);
    return !row.eof() && row[ColumnaPrecio()].number() != 0;
}

std::optional<int> BuscarCodigoPorPlu(const Database& shop, int mostrador, int plu) {
    const Value code =
        shop.value("select codigo from articulo where plu=? and codi_ident=? and borrado=0 order by rowid",
                   {plu, mostrador});
    return code.isNull() ? std::nullopt : std::optional(int(code.whole()));
}

void BorrarTextos(const Database& shop, int codigo) {
    for (const char* texts : {"delete from lintxt2040 where codigo=?", "delete from text15 where codigo=?"})
        shop.execute(texts, {codigo});
}

void ReenviarConTeclas(const Database& shop, const Value& codigo, const char* marca) {
    shop.execute("update articulo set tran_plu=? where codigo=? and borrado=0", {marca, codigo});
    shop.execute("update teclas set tran_tec=? where codigo=? and borrado=0", {marca, codigo});
}

// Call it after codi_fam has been set in the row, since it compares that with the family from
// before.
void leaveFamilyKeys(const Database& shop, Recordset& row, const Value& familyBefore) {
    if (row["codi_fam"].number() == familyBefore.number()) return;
    shop.execute("delete from teclas where codigo=? and tabla=?", {row["codigo"], familyBefore});
}

RegArticulo ArticuloDeFila(Recordset& row) {
    RegArticulo articulo;
    for (const ArticleColumn& column : articleColumns()) column.fill(articulo, row[column.name]);
    articulo.codigo = int(row["codigo"].whole());
    articulo.codi_ident = int(row["codi_ident"].whole());
    // A row without a counter takes its section's number in that place.
    if (articulo.codi_ident == 0) articulo.codi_ident = int(row["secc_maqui"].whole());
    articulo.plu = int(row["plu"].whole());
    articulo.precio = row[ColumnaPrecio()].number();
    // Anything but "W" counts as sold by unit, an empty text included.
    articulo.por_unidades = row["codi_pes"].text() != u"W";
    articulo.balenv = row["balenv"].isTrue();
    articulo.etq = int(row["etq"].whole());
    articulo.prc3 = row["prc3"].number();
    // Must follow the loop, which has already filled this member. Only a null becomes "2"; a
    // stored empty text stays empty.
    if (row["art_cbtipo"].isNull()) articulo.art_cbtipo = "2";
    articulo.tramo1 = articulo.tramo2 = articulo.precio_tramo1 = articulo.precio_tramo2 = -1;
    return articulo;
}
