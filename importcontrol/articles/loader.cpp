/*
 * Completes an import record from the article that the shop already has. DB_consulta_Art() looks
 * for the live row and answers false if there is none; completeFrom() also serves a caller that
 * already has the row. Stored amounts are scaled to the whole units of the import fields on the
 * way.
 */
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"
#include "importcontrol/articles/articles.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

// 2.75 is 275 and not a hair beside it, so that it comes back as it was.
Value scaled(const Value& amount, double units) { return roundHalfEven(amount.number() * units, 6); }

// A null column sets nothing in the record. Fields of several elements take one column per
// element, and how many depends on the field and on the vendrapix marker.
void loadFields(const ImportRun& run, Recordset& row, RegArticuloImport& record) {
    const auto load = [&](const FieldCode& code, const QString& column, int element) {
        const Value stored = row[column];
        if (!stored.isNull())
            record.set(code.field(), code.reset.isText() ? stored : stored.whole(), element);
    };
    for (const FieldCode& code : fieldCodes()) {
        if (!code.column) continue;
        if (code.elements == 1) {
            load(code, code.column, 0);
            continue;
        }
        const int count = code.field() == TLT     ? articleLetterSizes
                          : run.markers.vendrapix ? 10
                                                  : articleTexts;
        for (int n = 0; n < count; ++n) load(code, code.column + slotName(size_t(n)), n);
    }
    record.set(CBA, trimBlanks(row["art_cb"].text()));
    record.lmix = row["lmix"].isTrue();
    record.poid = int(row["poid"].whole());
}

void loadArticle(const ImportRun& run, Recordset& row, RegArticuloImport& record) {
    loadFields(run, row, record);
    const QString price = run.settings.Euros ? "euros" : "precio";
    record.set(PRC, scaled(row[price], 100));

    // Without `usatramos` there are no bands to read, and all four fields become 0 instead of
    // keeping a former value. Otherwise a limit of 0.5 is loaded as 500 and a price of 1.25 as
    // 125.
    Recordset bands =
        row["usatramos"].isTrue() ? TramosVivos(run.shop, int(row["codigo"].whole())) : Recordset();
    const auto loadBand = [&](CampoImport field, const QString& column, double units) {
        record.set(field, bands.eof() ? 0 : scaled(bands[column], units));
    };
    loadBand(TRM1, "tramo1", 1000);
    loadBand(TRM2, "tramo2", 1000);
    loadBand(PRC1, price + u'1', 100);
    loadBand(PRC2, price + u'2', 100);
}

}  // namespace

bool DB_consulta_Art(const ImportRun& run, int code, RegArticuloImport& record) {
    Recordset row;
    // The error is traced and thrown on, so that a failed query isn't mistaken for an article that
    // doesn't exist.
    try {
        row = ArticuloVivo(run.shop, code);
    } catch (const DatabaseError& error) {
        EscribirTraza(
            u"Error en: DB_consulta_Art:%1 Descripción:%2"_qs.arg(error.number).arg(error.description));
        throw;
    }
    if (row.eof()) return false;
    completeFrom(row, run, record);
    return true;
}

void completeFrom(Recordset& stored, const ImportRun& run, RegArticuloImport& record) {
    // The copy has to be made before loading, which writes over the record; giveAll() then puts
    // the line's own values back on top of the stored ones.
    const RegArticuloImport line = record;
    loadArticle(run, stored, record);
    record.giveAll(line);
}
