// An article's texts: 21 lines in its row, 60 more in `linTxt2040`, or one long text in `text15`.
#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/steps.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

constexpr int lineWidth = 40;
constexpr int firstLongLine = 21, lastThatCounts = 40, lastLongLine = 80;
constexpr int longLineLimit = 34, longLineWidth = 80;

QString textColumn(int n) { return "des_plu" + slotName(size_t(n)); }
QString sizeColumn(int n) { return "tip_let" + slotName(size_t(n)); }
QString lineText(const ArticleLine& line, int n) { return line.record.text(TXT, n).left(lineWidth); }

// Two counters of the vendrapix system have ten lines only.
int linesOf(const ArticleLine& line) {
    const int counter = line.record.whole(MOS);
    return line.markers.vendrapix && (counter == 14 || counter == 16) ? 10 : articleTexts;
}

// With `keepsTexts` a blank text counts as not given, so it can't wipe out a stored one. hasSize()
// treats a size of 0 in the same way.
bool hasText(const ArticleLine& line, int n) {
    return line.record.given(TXT, n) && !(line.markers.keepsTexts && isBlank(line.record.text(TXT, n)));
}

bool hasSize(const ArticleLine& line, int n) {
    return n < articleLetterSizes && line.record.given(TLT, n) &&
           !(line.markers.keepsTexts && line.record.whole(TLT, n) == 0);
}

// With a long text the single lines are left alone; storeLongText() keeps that text in `text15`.
bool takesLines(const ArticleLine& line) {
    return !line.keeps(line.markers.hiper || line.markers.ulmora) && !line.record.given(TLarge);
}

// Nothing: the stored line stays.
std::optional<QString> vendrapixText(const ArticleLine& line, int n) {
    QString text = line.record.text(TXT, n);
    if (n == 1 && text.startsWith(u'^')) text.remove(0, 1);
    if (text.startsWith(u'|')) text += u' ';
    if (n >= linesOf(line) || isBlank(text)) return {};
    return text.left(lineWidth);
}

// A label shows the lines 21 to 40 of an article without a long text.
bool showsAnotherText(const ArticleLine& line, int n, const Value& stored, const QString& text) {
    return n <= lastThatCounts && !isBlank(stored.text()) && trimEnd(stored.text()) != text &&
           line.shop.value("select 1 from text15 where codigo=? and trim(text1)<>''", {line.code()}).isNull();
}

// These texts travel with their article, and another text makes it a changed one.
void saveBesideArticle(ArticleLine& line, WatchedRow& texts) {
    texts.row.update();
    if (!texts.differsForScales || line.isNew) return;
    // If no live article has this code nothing is marked, and the outcome stays as it was. A
    // refused line stays refused although its texts were saved.
    const int marked =
        line.shop.execute("update articulo set tran_plu='' where codigo=? and borrado=0", {line.code()});
    if (marked > 0 && !line.refused()) line.outcome = Outcome::Stored;
}

}  // namespace

void putNewTexts(const ArticleLine& line, Recordset& row) {
    const int lines = line.record.given(TLarge) ? 1 : linesOf(line);  // the first is the name
    for (int n = 0; n < lines; ++n) row[textColumn(n)] = lineText(line, n);
    // All sizes are written, even with a long text, so that a new row has none left open.
    for (int n = 0; n < articleLetterSizes; ++n) row[sizeColumn(n)] = line.record.value(TLT, n);
}

// Blanks at the end make no difference. A stored null isn't a difference either: filling a text
// column for the first time doesn't make a changed article, though putStoredTexts() still writes
// it.
bool textsDiffer(const ArticleLine& line, Recordset& row) {
    if (!takesLines(line)) return false;
    for (int n = 0; n < articleTexts; ++n) {
        const Value stored = row[textColumn(n)];
        if (hasText(line, n) && !stored.isNull() && trimEnd(stored.text()) != trimEnd(lineText(line, n)))
            return true;
        if (hasSize(line, n) && differs(row[sizeColumn(n)], line.record.value(TLT, n))) return true;
    }
    return false;
}

void putStoredTexts(const ArticleLine& line, WatchedRow& article) {
    // In these cases the name is written by itself, for takesLines() may turn down the rest. A
    // long text doesn't keep an article that is stored afresh from getting its name.
    const bool onlyName =
        (line.markers.ulmora && !line.markers.hiper) || (line.afresh && line.record.given(TLarge));
    if (onlyName && line.record.given(TXT)) article.putSent(textColumn(0), lineText(line, 0));
    if (!takesLines(line)) return;
    // Stored afresh, an article gets as many lines as a new one at its counter would, 10 at two of
    // the vendrapix counters.
    const int lines = line.afresh ? linesOf(line) : articleTexts;
    for (int n = 0; n < lines; ++n) {
        if (hasSize(line, n)) article.putSent(sizeColumn(n), line.record.value(TLT, n));
        if (!hasText(line, n)) continue;
        const bool converted = line.keeps(line.markers.vendrapix) && !line.markers.keepsTexts;
        if (const auto text = converted ? vendrapixText(line, n) : lineText(line, n))
            article.putSent(textColumn(n), *text);
    }
}

// A system may leave out the blanks at a line's end: a text that isn't there takes away the stored one.
void storeLongText(ArticleLine& line) {
    const QString text = line.record.text(TLarge);
    if (line.markers.keepsTexts && isBlank(text)) return;
    Recordset row = line.shop.query("select * from text15 where codigo=?", {line.code()});
    if (row.eof()) {
        row.addNew();
        row["codigo"] = line.code();
        row["plu"] = line.record.value(PLU);
        row["mostrador"] = line.record.value(MOS);
    } else {
        row.edit();
    }
    WatchedRow texts(row);
    texts.putSent("text1", text);
    // Marked for sending even if the text is the same; only a text that differs also marks the
    // article.
    put(row, "tran_txt15", NoEnviado);
    saveBesideArticle(line, texts);
}

void GrabarLineasTexto2040(ArticleLine& line) {
    const RegArticuloImport& record = line.record;
    bool any = false;
    for (int n = firstLongLine; n <= lastThatCounts; ++n)
        any = any || (record.given(TXT, n) && !isBlank(record.text(TXT, n)));
    if (!any) return;
    Recordset article = ArticuloVivoOBorrado(line.shop, line.code());
    if (article.eof()) return;

    Recordset row = line.shop.query("select * from lintxt2040 where codigo=?", {line.code()});
    const bool isNew = row.eof();
    isNew ? row.addNew() : row.edit();
    put(row, "codigo", line.code());
    // PLU and counter come from the saved article and not from the line, because the article may
    // have kept its own PLU.
    put(row, "plu", article["plu"]);
    put(row, "mostrador", article["codi_ident"]);
    put(row, "tran_txt2", NoEnviado);
    WatchedRow texts(row);
    for (int n = firstLongLine; n <= lastLongLine; ++n) {
        // A new row gets all its columns; in a stored one the lines that the file doesn't give
        // stay.
        if (!isNew && !record.given(TXT, n)) continue;
        const QString column = "txt_" + QString::number(n), asRead = record.text(TXT, n);
        const QString text = trimEnd(asRead);
        // Blanks at the end don't count towards the 34. A text of 36 characters isn't stored, its
        // column keeps what it had, and the loop goes on with the next line.
        if (text.size() <= longLineLimit) {
            texts.putSent(column, line.markers.vendrapix ? asRead.left(longLineWidth) : text);
            continue;
        }
        const QString fault = u"Supera 34 caracteres Código:%1 %2"_qs.arg(line.code()).arg(text);
        // Some offices have always sent such lines: their file is done where no label says anything wrong.
        const bool matters = line.isNew || showsAnotherText(line, n, row[column], text);
        matters ? line.run.refuse(fault) : EscribirTraza(fault);
    }
    saveBesideArticle(line, texts);
}
