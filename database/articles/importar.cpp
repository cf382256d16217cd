/*
 * Brings one article of an exchange file into the shop. prepared gives the record the form in
 * which it will be stored, store refuses what lacks a key or has incomplete bands, and add or
 * change writes the row. A change goes column by column through putGiven, which keeps stored
 * values that the file doesn't give and collects the groups of data that differ; groupFlags turns
 * these into sending marks. Once the article is in, its family is added if there is none, and the
 * notes on refusals are brought up to date.
 */
#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/articles/anotaciones.h"
#include "database/articles/articulos.h"
#include "database/articles/familiaausente.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"
#include "platform/data/convert.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// Here 0 passes the test and only -1 fails it, whereas 0 fails both tests of guardar.cpp.
constexpr ReglaTramos bandsOfFile{[](double value) { return value != -1; }, -1, true};

// Never reaches the column: add and putLabel write 0 in its place.
constexpr int noLabelField = 255;
constexpr int lineWidth = 40;  // of the columns for text lines

// Ties a group bit from putGiven to a mark that has to be reset when the bit is set. With
// ArticleData and BarCodes both changed, six marks go back to unsent and those for texts and text
// lines stay.
struct GroupFlag {
    int group;
    const char* flag;
};

// clang-format off
constexpr GroupFlag groupFlags[] = {
    {ArticleData, "tran_en"}, {ArticleData, "tran_el"}, {ArticleData, "tran_plu"}, {ArticleData, "tran_plukd40"},
    {Texts, "tran_textoel"}, {Texts, "tran_texto"}, {Texts, "tran_textokd40"},
    {TextLines, "tran_tx1"}, {TextLines, "tran_tx1kd40"},
    {BarCodes, "tran_cb"}, {BarCodes, "tran_cbkd40"},
};
// clang-format on

bool usesBands(const RegArticulo& articulo) {
    // One value other than 0 and -1 is enough, even a limit without a price. Whether the bands are
    // complete is left to tramosCompletos in store.
    for (double value : {articulo.tramo1, articulo.tramo2, articulo.precio_tramo1, articulo.precio_tramo2})
        if (value != 0 && value != -1) return true;
    return false;
}

// As it would be stored, so that an unchanged line of the file finds no difference.
RegArticulo prepared(RegArticulo articulo) {
    // Later code reads only ning, so the file's own figure has to be moved there first. A bar code
    // with the leading number 0 becomes an empty text, which putGiven takes as not given; a text
    // of zeros would count as given.
    articulo.ning = articulo.ning_fichero;
    for (QString& line : articulo.des_plu) line.truncate(lineWidth);
    if (leadingNumber(articulo.art_cb) == 0) articulo.art_cb.clear();
    return articulo;
}

// Else the null clean-up behind the import writes each new row again.
void fillNulls(const Database& shop, Recordset& row) {
    // One index serves both the column list and the row, so the row must hold its columns in the
    // order in which shop.columns tells them.
    const QList<Column> columns = shop.columns("articulo");
    for (int i = 0; i < columns.size(); ++i)
        if (row[i].isNull()) row[i] = neutralValue(columns[i]);
}

// Takes a copy, for the kind of bar code is set in it. Whether the PLU is taken isn't checked
// here; PlusRepetidos finds those that several articles share.
void add(const Database& shop, Recordset& row, RegArticulo articulo) {
    articulo.art_cbtipo = BarrasEnUso(articulo);
    BorrarTextos(shop, articulo.codigo);
    row.addNew();
    row["codigo"] = articulo.codigo;
    row["codi_ident"] = articulo.codi_ident;
    row["secc_maqui"] = articulo.codi_ident;
    row["plu"] = articulo.plu;
    putPackingTare(row, articulo.tara);
    for (const ArticleColumn& column : articleColumns())
        if (column.import != ArticleColumn::Untouched) row[column.name] = column.of(articulo);
    row["etq"] = articulo.etq == noLabelField ? 0 : articulo.etq;
    row["codi_pes"] = saleForm(articulo);
    putPrice(row, articulo.precio);
    markToSend(row, {"tran_en", "tran_el"});
    row["tran_textoel"] = Enviado;
    SellarCambio(row);
    anadirTramos(shop, row, articulo, usesBands(articulo), bandsOfFile);
    // Has to come after every assignment and before update: it fills only what is still null,
    // among it any sending mark not set above.
    fillNulls(shop, row);
    row.update();
}

// A label that takes the place of none is stored without being sent.
int putLabel(Recordset& row, int label) {
    // A label of 0 leaves the stored one alone. Otherwise, with 3 stored, 5 is written and
    // reported as changed article data; with 0 stored, 5 is written but not reported; 255 writes 0
    // and reports nothing.
    if (label == 0) return NoGroup;
    const double stored = row["etq"].number();
    put(row, "etq", label == noLabelField ? 0 : label);
    return label != noLabelField && stored != 0 && stored != label ? ArticleData : NoGroup;
}

// Writes what the file gives; the groups of data that have changed.
int putGiven(Recordset& row, const RegArticulo& articulo) {
    // A tare of 0 counts as not given and keeps the stored one.
    if (articulo.tara != 0) putPackingTare(row, articulo.tara);
    int groups = putLabel(row, articulo.etq);
    for (const ArticleColumn& column : articleColumns()) {
        if (column.import == ArticleColumn::Untouched || column.import == ArticleColumn::OnlyNew) continue;
        const Value value = column.of(articulo);
        // A text is given when it isn't empty, a number when it isn't 0. So a file can't set a
        // WhenGiven column back to 0 or to an empty text.
        const bool given = value.isText() ? !value.text().isEmpty() : value.isTrue();
        if (!given && column.import == ArticleColumn::WhenGiven) continue;
        // The comparison needs the stored value, so it comes before any put of this column.
        if (column.differs(row[column.name], articulo)) groups |= column.groups;
        // A column that isn't given and isn't of the kind Always gets no further. Its difference
        // has been counted by now, so the group is sent although the stored value stays.
        if (!given && column.import != ArticleColumn::Always) continue;
        // The scales get a bar code only with its article. A file gives no other than this one.
        if ((column.groups & BarCodes) && trimBlanks(row[column.name].text()) != trimBlanks(value.text())) {
            markToSend(row, {"tran_plu"});
            // columnasEan13 gets the row while it still holds the old bar code; the column itself
            // is written only further down.
            for (const ColumnValue& one : columnasEan13(row, articulo.art_cb)) put(row, one.name, one.value);
        }
        put(row, column.name, value);
    }
    // The sending to both systems is compared, though a file never changes it.
    if (differs(row["balenv"], articulo.balenv)) groups |= ArticleData;
    if (saleFormDiffers(row["codi_pes"], articulo)) groups |= ArticleData;
    put(row, "codi_pes", saleForm(articulo));
    return groups;
}

bool change(const Database& shop, Recordset& row, RegArticulo articulo) {
    if (row["prc100g"].isTrue() && !articulo.prc100g)
        EscribirLog(u"El artículo %1 pierde la marca de precio por 100 g"_qs.arg(articulo.codigo));
    row.edit();
    // Family and price are read before putGiven and the price lines below overwrite them.
    const Value family = row["codi_fam"];
    const bool newPrice = differs(row[ColumnaPrecio()], articulo.precio);
    const int groups = putGiven(row, articulo) | (newPrice ? ArticleData : NoGroup);
    put(row, ColumnaPrecio(), articulo.precio);
    // With an unchanged price, the figure in the other currency is kept, unless it is null.
    if (newPrice || row[otherPriceColumn()].isNull()) putPrice(row, articulo.precio);
    if (groups != NoGroup) SellarCambio(row);
    for (const GroupFlag& flag : groupFlags)
        if (groups & flag.group) put(row, flag.flag, NoEnviado);
    // Bands that differ count for the result but add no group, so they cause neither the stamp nor
    // the marks set above.
    const bool newBands = cambiarTramos(shop, row, articulo, usesBands(articulo), bandsOfFile);
    row.update();
    leaveFamilyKeys(shop, row, family);
    if (newPrice) {
        // The note on the price takes PLU and section from the stored row, since a change doesn't
        // take over the PLU of the file.
        articulo.plu = int(row["plu"].whole());
        anotarPrecio(shop, articulo, int(row["secc_maqui"].whole()), LeerTextoIdioma(Txt::CambiosPrecio));
    }
    return groups != NoGroup || newBands;
}

ResultadoArticulo store(const Database& shop, const RegArticulo& articulo) {
    if (articulo.codigo == 0) return ResultadoArticulo::SinCodigo;
    if (articulo.codi_ident == 0) return ResultadoArticulo::SinMostrador;
    if (usesBands(articulo) && !tramosCompletos(articulo)) return ResultadoArticulo::TramosIncompletos;
    Recordset row = ArticuloVivo(shop, articulo.codigo);
    ResultadoArticulo result = ResultadoArticulo::Nuevo;
    if (row.eof()) {
        add(shop, row, articulo);
    } else {
        result = change(shop, row, articulo) ? ResultadoArticulo::Cambiado : ResultadoArticulo::Igual;
    }
    // Reached only by articles that were not refused, also by those found equal.
    addMissingFamily(shop, articulo);
    return result;
}

}  // namespace

ResultadoArticulo AltaArticuloMod(const RegArticulo& articulo) {
    EscribirLog("Entrada en Alta_artículo_mod");
    EscribirLog("Código:" + QString::number(articulo.codigo) + " Familia:" +
                QString::number(articulo.codi_fam) + " Mostrador:" + QString::number(articulo.codi_ident));
    const RegArticulo given = prepared(articulo);
    const ResultadoArticulo result = storeTogether([&](const Database& shop) {
        const ResultadoArticulo result = store(shop, given);
        // Must run before anotarRechazo: it has only the article's code to go by and couldn't tell
        // a refusal noted in this run from an older one.
        QuitarRechazos(shop, given.codigo);
        anotarRechazo(shop, given, result);
        return result;
    });
    EscribirLog("Código de Retorno:" + QString::number(int(result)));
    return result;
}
