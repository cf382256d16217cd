// The columns of `articulo`, but for texts and bands.
#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/steps.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

constexpr int pictureWidth = 250, tariffs = 10;

// `tran_ep` is not among these: markForAllTargets() adds it for a changed article.
void stampAndMark(Recordset& row) {
    SellarCambio(row);
    markToSend(row, {"tran_en", "tran_el", "tran_plu", "tran_pluKD40", "tran_texto", "tran_textoKD40",
                     "tran_tx1", "tran_tx1KD40", "tran_cb", "tran_cbKD40"});
}

QString saleType(const ArticleLine& line) { return line.weighed() ? "W" : "U"; }
QString picture(const RegArticuloImport& record) { return trimBlanks(record.text(IMAGE)).left(pictureWidth); }
// A line that says nothing about it puts the article on the key.
bool onKey(const RegArticuloImport& record) { return !record.given(ONKEY) || record.whole(ONKEY) == 1; }

// Only the opposite letter counts as a change. A weighed line over a stored "U" changes the form;
// over an empty `codi_pes` it doesn't.
bool changesSaleForm(const ArticleLine& line, Recordset& row) {
    return !line.keeps(line.run.settings.No_modWGH) && line.record.given(WGH) &&
           row["codi_pes"].text() == (line.weighed() ? u"U" : u"W");
}

// The columns to write, where an empty list leaves the stored code alone. Codes of 4 to 8
// characters go to `art_cb8` and those of 9 to 13 to `art_cb`, while the other column is emptied:
// "12345" becomes "00012345" in `art_cb8` with type "1". It compares with the stored row, so it
// must be called before the new values are put in.
Columns barCodeColumns(const ArticleLine& line, Recordset& row) {
    const RegArticuloImport& record = line.record;
    if (!record.given(CBA)) return {};
    const QString code = record.text(CBA);
    EscribirTraza("CB:" + code + " Len:" + QString::number(code.size()));
    // Only the place of the amount: the line gives no code, and the stored one is right for its sale form.
    if (code == u"jjjjj" && !(isBlank(row["art_cb"].text()) && isBlank(row["art_cb8"].text())) &&
        !changesSaleForm(line, row))
        return {};
    // Only an article that is stored afresh loses its bar code by an empty field; elsewhere an
    // empty one fails the length check below and changes nothing.
    if (line.afresh && code.isEmpty()) return {{"art_cb", {}}, {"art_cb8", {}}, {"art_cbtipo", {}}};
    if (code.size() < 4 || code.size() > 13) return {};
    const bool isLong = code.size() > 8;
    const QString filled = rightField(code, isLong ? 13 : 8, u'0');
    EscribirTraza(filled);
    return {{"art_cb", isLong ? filled : ""},
            {"art_cb8", isLong ? "" : filled},
            {"art_cbtipo", isLong ? "2" : "1"}};
}

// Tariffs come in hundredths: 275 for the fifth is stored as 2.75 in `tar5`. One that isn't given
// stays.
void putTariffs(const RegArticuloImport& record, Recordset& row) {
    for (int n = 1; n <= tariffs; ++n)
        if (record.given(TARIF, n)) put(row, "tar" + QString::number(n), record.number(TARIF, n) / 100);
}

// Says whether the line makes this a changed article. It reads the stored values, so it has to run
// before putFields() replaces them. A new picture isn't looked at here; it only raises the flag of
// WatchedRow.
bool fieldsDiffer(const ArticleLine& line, Recordset& row, const Columns& barCode) {
    const RegArticuloImport& record = line.record;
    const auto givenDiffers = [&](CampoImport field, const char* column) {
        return record.given(field) && differs(row[column], record.value(field));
    };
    for (const FieldCode& code : fieldCodes())
        if (code.storing == FieldCode::Compared && givenDiffers(code.field(), code.column)) return true;
    if (givenDiffers(FAM, "codi_fam")) return true;
    if (record.given(ONKEY) && row["onkey"].isTrue() != onKey(record)) return true;

    // Only the column that the stored type points to is compared. When a long code gives way to a
    // short one, `art_cb` is about to be emptied and so differs; a row without a type has no code
    // in use, and its first one is no change here.
    const QString type = row["art_cbtipo"].text();
    const QLatin1String inUse(type == u"2" ? "art_cb" : type == u"1" ? "art_cb8" : "");
    for (const auto& [column, code] : barCode)
        if (inUse == QLatin1String(column) && differs(row[column], code)) return true;
    return changesSaleForm(line, row);
}

// Counter, PLU and position tell their change as they are written.
bool putPlace(ArticleLine& line, Recordset& row) {
    const RegArticuloImport& record = line.record;
    // Each of the three is worked out and written by itself, so that one change doesn't keep the
    // others from being stored.
    const bool changesCounter = record.given(MOS) && differs(row["codi_ident"], record.value(MOS));
    if (changesCounter) row["codi_ident"] = row["secc_maqui"] = record.value(MOS);
    // The PLU of a stored article is replaced only when the article is stored afresh.
    const bool renumbered = line.afresh && record.given(PLU) && differs(row["plu"], record.value(PLU));
    if (renumbered) row["plu"] = record.value(PLU);
    const bool placed =
        line.markers.positionIsPlu && record.given(PLU) && differs(row["posicion"], record.value(PLU));
    if (placed) row["posicion"] = record.value(PLU);
    return changesCounter || renumbered || placed;
}

// Takes over what the line gives. Values passed to putSent() can raise the flag for the scales;
// those written with put() can't. Fields with a rule of their own are left out of the loop and
// handled one by one.
void putFields(const ArticleLine& line, WatchedRow& article, const Columns& barCode) {
    const RegArticuloImport& record = line.record;
    Recordset& row = article.row;
    if (record.given(TAR)) putPackingTare(row, record.number(TAR));
    for (const FieldCode& code : fieldCodes()) {
        const CampoImport field = code.field();
        if (code.storing == FieldCode::OwnRule || !record.given(field)) continue;
        code.storing == FieldCode::Compared ? article.putSent(code.column, record.value(field))
                                            : put(row, code.column, record.value(field));
    }
    if (record.given(IMAGE)) article.putSent("imagen", picture(record));
    if (record.given(ONKEY)) article.putSent("onkey", onKey(record));
    if (record.given(WGH) && !line.keeps(line.run.settings.No_modWGH))
        article.putSent("codi_pes", saleType(line));
    // Family 0 is no family, and the stored one stays.
    if (record.given(FAM) && record.whole(FAM) != 0 && !line.keeps(line.markers.keepsFamily))
        article.putSent("codi_fam", record.value(FAM));
    for (const auto& [column, code] : barCode) article.putSent(column, code);
    if (record.given(PRC)) {
        // `euros` holds the price under either setting, which changeArticle() relies on when it
        // compares. With Euros a price of 2.75 gives `euros` 2.75 and `precio` 1; without it both
        // are 2.75.
        const bool euros = line.run.settings.Euros;
        article.putSent(euros ? "euros" : "precio", line.price());
        put(row, euros ? "precio" : "euros", euros ? 1 : line.price());
    }
    if (line.markers.merlida) put(row, "etq", 0);
}

void traceSteps(std::initializer_list<const char*> steps) {
    for (const char* step : steps) EscribirTraza(u"Posición M."_qs + step);
}

}  // namespace

// A null, a 0 and blanks are all the same to a scale.
void WatchedRow::putSent(const QString& column, const Value& value) {
    // A value that isn't equal is written even if the scales see no difference: 0 over a null is
    // stored but raises no flag. The flag gathers over all calls, and an equal value never lowers
    // it.
    const Value stored = row[column];
    if (stored == value) return;
    differsForScales |= value.isText() ? trimBlanks(stored.text()) != trimBlanks(value.text())
                                       : stored.number() != value.number();
    row[column] = value;
}

double ConvertirMoneda(const ImportRun& run, double amount) { return run.settings.Euros ? 1 : amount; }

void markForAllTargets(Recordset& row) {
    stampAndMark(row);
    put(row, "tran_ep", QString(60, u' '));
}

// Unlike a change, this writes the table's columns whether or not the line gives them, so that a
// new row starts with a value in each of them.
void addArticle(ArticleLine& line, Recordset& row) {
    const RegArticuloImport& record = line.record;
    row.addNew();
    stampAndMark(row);
    putPackingTare(row, record.number(TAR));
    for (const FieldCode& code : fieldCodes())
        if (code.storing != FieldCode::OwnRule) row[code.column] = record.value(code.field());
    const Columns own{{"codigo", line.code()},
                      {"plu", record.value(PLU)},
                      {"codi_ident", record.value(MOS)},
                      {"secc_maqui", record.value(MOS)},
                      {"codi_fam", record.value(FAM)},
                      {"posicion", line.markers.positionIsPlu ? record.value(PLU) : 0},
                      {"euros", line.price()},
                      {"precio", ConvertirMoneda(line.run, line.price())},
                      {"codi_pes", saleType(line)},
                      {"onkey", onKey(record)},
                      {"imagen", picture(record)},
                      {"lmix", record.lmix},
                      {"poid", record.poid},
                      {"tip_letx", 0},
                      {"tran_textoel", Enviado}};
    for (const ColumnValue& column : own + barCodeColumns(line, row)) row[column.name] = column.value;
    putNewTexts(line, row);
    putNewBands(line, row);
    putTariffs(record, row);
    row.update();
}

// Changes a stored row in a fixed order: keep the old values, decide whether the article changed,
// write, save, and only then put its keys in order.
void changeArticle(ArticleLine& line, Recordset& row) {
    row.edit();
    // Kept from before the writing, because the key steps at the end need the old family and the
    // old counter.
    const Value family = row["codi_fam"], counter = row["codi_ident"];
    const Columns barCode = barCodeColumns(line, row);
    if (row["plu"].isNull()) row["plu"] = 0;
    if (row["tipo_iva"].isNull() && !line.markers.ulmora) row["tipo_iva"] = 0;
    line.priceChanged = line.record.given(PRC) && differs(row["euros"], line.price());
    // putPlace() stands first because it also writes, and a true value before it would skip it.
    // The tests after it only read, so nothing is lost when they are skipped.
    line.changed = putPlace(line, row) || line.priceChanged || line.markers.tiendamt ||
                   fieldsDiffer(line, row, barCode) || textsDiffer(line, row);
    // Read after putPlace(), so it is the number that the row will keep, not always the line's.
    line.storedPlu = int(row["plu"].whole());
    if (line.changed) markForAllTargets(row);
    traceSteps({"0", "1", "2", "3", "4"});

    WatchedRow article(row);
    putFields(line, article, barCode);
    traceSteps({"9", "A", "B-1", "B-2"});
    putStoredTexts(line, article);
    traceSteps({"B-3"});
    if (!line.keeps(line.markers.vendrapix)) {
        putStoredBands(line, row);
        traceSteps({"B-4", "B-5"});
    }
    traceSteps({"B-6", "B-7"});
    putTariffs(line.record, row);
    // Not all that the scales get makes a changed article.
    if (article.differsForScales) markToSend(row, {"tran_plu"});
    // Saved before the keys are moved, since moveKeys() may itself update this article's position
    // in `articulo`.
    row.update();
    leaveFamilyKeys(line.shop, row, family);
    moveKeys(line.shop, row, counter);
    traceSteps({"B-8"});
}
