/*
 * Writes the two price bands of an article and its usatramos flag. putNewBands() and
 * putStoredBands() set the flag in the article's row, which the caller must still update, and
 * leave the amounts to storeBands(), which updates the bands' own row.
 */
#include "database/articles/filaarticulo.h"
#include "database/articles/tramos.h"
#include "importcontrol/articles/steps.h"

using enum CampoImport;

namespace {

constexpr CampoImport bandFields[] = {TRM1, PRC1, TRM2, PRC2};

bool usesBands(const RegArticuloImport& record) {
    return std::ranges::any_of(bandFields, [&](CampoImport field) { return record.number(field) != 0; });
}

}  // namespace

void storeBands(const ImportRun& run, const RegArticuloImport& record, const BandWriting& how) {
    const auto amount = [&](CampoImport field) {
        return record.value(field) == -1 ? 0 : record.number(field);
    };
    Recordset bands = TomarFilaTramos(run.shop, record.whole(COD), how.takesFreed);
    const auto putBand = [&](const QString& band, CampoImport limit, CampoImport price, bool used) {
        // A limit of 1500 is stored as 1.5 and a price of 250 as 2.5. A field of -1 counts as 0,
        // and an unused band is set to 0 rather than left as it was.
        put(bands, "tramo" + band, used ? amount(limit) / 1000 : 0);
        put(bands, "euros" + band, used ? amount(price) / 100 : 0);
        put(bands, "precio" + band, used ? ConvertirMoneda(run, amount(price) / 100) : 0);
    };
    putBand("1", TRM1, PRC1, true);
    putBand("2", TRM2, PRC2, how.second);
    bands.update();
}

void putNewBands(const ArticleLine& line, Recordset& row) {
    if (!usesBands(line.record)) return;
    row["usatramos"] = true;
    storeBands(line.run, line.record, {.takesFreed = false});
}

void putStoredBands(ArticleLine& line, Recordset& row) {
    if (std::ranges::none_of(bandFields, [&](CampoImport field) { return line.record.given(field); })) return;
    const bool used = usesBands(line.record);
    if (!used && !row["usatramos"].isTrue()) return;
    put(row, "usatramos", used);
    markToSend(row, {"tran_plu"});
    if (used) {
        storeBands(line.run, line.record, {});
        // Lets storeArticle() return Stored even when nothing else of the article has changed.
        line.bandsChanged = true;
    } else if (Recordset bands = TramosVivos(line.shop, line.code()); !bands.eof()) {
        LiberarTramos(bands);
        line.bandsChanged = true;
    }
}
