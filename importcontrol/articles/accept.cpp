// Whether a line is taken, and what it leaves beside the article.
#include "core/convert/conversiones.h"
#include "database/articles/anotaciones.h"
#include "database/articles/familiaausente.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/steps.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

// The labels file of one chain: it carries no prices and makes no articles.
bool isLabelFile(const ArticleLine& line) {
    return line.run.name().compare(u"baletl.dat", Qt::CaseInsensitive) == 0;
}

// For lines that give none. In a shop whose scale has only another one it isn't 1.
Value firstCounter(const Database& shop) {
    // min() over no rows is null, so a shop without a live counter gets 1.
    return shop.value("select ifnull(min(codi_ident),1) from seccion where borrado=0");
}

// Puts usable values where -1, or 0 for the counter, shows that the line gave none. The later
// steps ask given(), not the value, to tell what came from the line.
void fillDefaults(ArticleLine& line) {
    RegArticuloImport& record = line.record;
    for (const CampoImport field : {PRC, CAD, TAR, SUB, PRE, ETQ, GPC})
        if (record.value(field) == -1) record.set(field, 0);
    if (record.value(FAM) == -1) record.set(FAM, 1);
    if (record.value(MOS) == 0) record.set(MOS, firstCounter(line.shop));

    QString barCode = trimBlanks(record.text(CBA));
    if (barCode.size() == 12) barCode += QString::number(DigitoControlEan(barCode));
    record.set(CBA, barCode);
}

// On a counter that the shop doesn't have no scale sells an article: a stored one stays where it is.
void checkCounter(const ArticleLine& line, Recordset& stored) {
    if (line.markers.ulmora || !namesNoCounter(line.shop, line.record)) return;
    const QString why = "no existe el mostrador " + line.record.text(MOS);
    if (stored.eof()) return line.run.refuse("artículo nuevo: " + why);
    EscribirTraza(line.run.where() + ": " + why + ", se queda en el " + stored["codi_ident"].text());
    line.record.set(MOS, stored["codi_ident"]);
}

// `changes`: the line changes a stored article, whose price and PLU stay unless it gives others.
std::optional<Outcome> refusal(const ArticleLine& line, bool changes) {
    // The first rule that applies decides, so the order counts. An empty result lets the line go
    // on to storeArticle(); every other one, Unchanged included, keeps it from being stored.
    const RegArticuloImport& record = line.record;
    const AjustesImport& settings = line.run.settings;
    const auto writes = [&](CampoImport field) { return !changes || record.given(field); };
    const int plu = record.whole(PLU);
    if (writes(PRC) && record.number(PRC) == 0 && settings.RechazarPrecioCero && !line.markers.merlida &&
        !isLabelFile(line))
        return Outcome::ZeroPrice;
    // Leaves 1000 to 1999 and 3000 to 9999: 2500 / 1000 is 2 in whole numbers and is refused.
    if (writes(PLU) && line.markers.pluRanges && (plu < 1000 || plu > 9999 || plu / 1000 == 2))
        return Outcome::BadPlu;
    if (settings.activarJ4COD && plu > 6999) return Outcome::BadPlu;
    // A line without a code is passed over without counting as a refusal, since refused() leaves
    // Unchanged out.
    if (line.code() == 0) return Outcome::Unchanged;
    if (settings.activarJ4COD && record.whole(MOS) > 1) return Outcome::BadCounter;
    if (line.code() < 0 || record.whole(MER) > 99 || record.whole(NPR) > 99) return Outcome::BadData;
    return {};
}

// Another article with this PLU on the scales moves to the first free one.
void clearPlu(const ArticleLine& line) {
    // In SQL a comparison with null is never true, so a missing section is looked up as -1.
    Value section = SeccionDeMostrador(line.shop, line.record.value(MOS));
    if (section.isNull()) section = -1;
    Recordset other = line.shop.query(
        "select * from articulo where secc_maqui=? and plu=? and codigo<>? and borrado=0 order by rowid",
        {section, line.record.value(PLU), line.code()});
    if (other.eof()) return;
    other.edit();
    // The first free number is 1 or follows a taken one. With 1, 2 and 4 taken the candidates are
    // 1, 2, 3 and 5, and 3 is the lowest that is free. The article's present PLU still counts as
    // taken, so it can't be chosen again; with nothing free up to 9999 the result is 0.
    other["plu"] = line.shop.value(
        "with taken as (select plu from articulo where secc_maqui=? and borrado=0 and plu>0)"
        " select ifnull(min(n),0) from (select 1 n union select plu+1 from taken)"
        " where n<=9999 and n not in taken",
        {section});
    markForAllTargets(other);
    markToSend(other, {"tran_textoel"});
    other.update();
}

// Label, PLU and counter are settled first, because addArticle() and changeArticle() need the
// finished record. BadPlu can still come from here, but before anything of this article is
// written.
Outcome storeArticle(ArticleLine& line, Recordset& row) {
    RegArticuloImport& record = line.record;
    const ImportMarkers& markers = line.markers;
    line.isNew = row.eof();
    EscribirTraza("precio convertido:" + regionalText(line.price()));
    const double beef = leadingNumber(line.run.settings.FamVacuno);
    // Articles of the family in FamVacuno get the label of EtiquetaEspecial, whatever the line
    // gave; a FamVacuno that reads as 0 turns this off.
    if (beef != 0 && beef == record.number(FAM))
        record.set(ETQ, roundHalfEven(leadingNumber(line.run.settings.EtiquetaEspecial)));
    if (markers.hiper && (line.isNew || record.given(PLU)) && record.whole(PLU) != 0) clearPlu(line);
    EscribirTraza("Código:" + QString::number(line.code()) + " Precio:" + regionalText(record.number(PRC)));

    if (markers.ulmora && (line.isNew || line.afresh)) {
        const Value first = line.shop.value("select min(secc_maqui) from seccion");
        if (first.isNull()) return Outcome::BadPlu;
        record.set(MOS, first);
    }
    if (line.isNew && markers.merlida && isLabelFile(line)) return Outcome::BadPlu;
    if (line.isNew) BorrarTextos(line.shop, line.code());
    line.isNew ? addArticle(line, row) : changeArticle(line, row);

    // A family 12 that the shop lacks is made as "DPT. 12"; family 0 never is.
    const int family = record.whole(FAM);
    if (family != 0 && markers.makesFamilies && !(line.isNew && markers.noFamiliesForNew) &&
        !ExisteFamilia(line.shop, family))
        AnadirFamilia(line.shop, family, u"DPT. %1"_qs.arg(family), record.whole(MOS), family);
    return line.isNew || line.changed || line.bandsChanged ? Outcome::Stored : Outcome::Unchanged;
}

// The rows for the reports of price changes and refusals.
void report(const ArticleLine& line) {
    // Before the test of ActivarLog, so that outdated refusals go even when nothing new is
    // reported.
    if (line.refused() || line.record.given(PRC)) QuitarRechazos(line.shop, line.code());
    if (!line.run.settings.ActivarLog || !(line.refused() || line.priceChanged)) return;
    const RegArticuloImport& record = line.record;
    const RegArticulo article{.codigo = line.code(),
                              .codi_ident = record.whole(MOS),
                              .plu = line.refused() ? record.whole(PLU) : line.storedPlu,
                              .codi_sub = record.whole(SUB),
                              .codi_fam = record.whole(FAM),
                              .precio = line.price(),
                              .caducidad = record.whole(CAD),
                              .tara = record.number(TAR),
                              .por_unidades = !line.weighed(),
                              .des_plu = {record.text(TXT)}};
    if (!line.refused()) return AnadirFilaPrecio(line.shop, article, article.codi_ident, "Cambio Precio");
    // ZeroPrice has no text, and its row gets a null instead of an empty comment.
    const QString comment = outcomeText(line.outcome);
    AnadirFilaRechazo(line.shop, article, comment.isEmpty() ? Value() : comment);
}

}  // namespace

// Judges a line, stores it and reports it. Unless the line is an additional one, refusal() sees
// only its own data and the defaults, because completeFrom() comes later. The stored data is
// filled in even for a refused line and so reaches report(). An additional line without an article
// ends at once, with no report.
void GrabarArticuloImportado(ArticleLine& line) {
    if (line.additional && line.code() == 0) {
        line.outcome = Outcome::NotStored;
        return;
    }
    fillDefaults(line);
    Recordset row = ArticuloVivo(line.shop, line.code());
    const bool changes = !row.eof();
    const auto refused = refusal(line, changes);
    if (!refused) checkCounter(line, row);
    // An additional line has brought the stored article along.
    if (changes && !line.additional) completeFrom(row, line.run, line.record);
    line.outcome = refused ? *refused : storeArticle(line, row);
    if (line.record.given(TLarge)) storeLongText(line);
    report(line);
}

// Writes only the report; the defaults come first so that missing fields such as the price don't
// stand there as -1.
void refuseAsBadData(ArticleLine& line) {
    fillDefaults(line);
    line.outcome = Outcome::BadData;
    report(line);
}

QString outcomeText(Outcome outcome) {
    switch (outcome) {
        case Outcome::Stored:
            return "Cambio de Precio";
        case Outcome::Unchanged:
            return "Sin Modificación";
        case Outcome::BadPlu:
            return "Falta código de Artículo";
        case Outcome::BadCounter:
            return "Falta número de Mostrador";
        case Outcome::BadData:
            return "Datos Incorrectos";
        default:
            return {};
    }
}

bool meansWeighed(const QString& saleType) {
    return saleType == u"0" || saleType == u"P" || saleType == u"W";
}

// Under the weighedIsOne marker a given 1 means weighed and 0 doesn't; otherwise 0 is weighed and
// 1 isn't.
bool ArticleLine::weighed() const {
    const QString type = record.text(WGH);
    // One that wasn't given is the stored letter, or none.
    return markers.weighedIsOne && record.given(WGH) ? type == u"1" : meansWeighed(type);
}

const char* ArticleLine::listWord() const {
    if (refused()) return "RECHAZO";
    if (outcome == Outcome::Unchanged) return "SIN MODIFICACION";
    return isNew ? "ALTA" : "MODIFICACION";
}

QString listLine(qint64 code, qint64 plu, const char* word) {
    return "Cód : " + digits(code, 6) + "    Plu : " + digits(plu, 4) + "    " + word;
}
