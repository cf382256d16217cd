/*
 * Stores article texts, from the lines of the exchange file and from what a transfer between shops
 * brings beside it. Z, Y and = lines go into the article's own row, M and O lines into a table for
 * texts 21 to 40. With ModoUpper all of them are gathered into one long text in a third table
 * instead. The two further tables are written through storeBeside, which also marks the article
 * for sending when a text has changed.
 */
#include "interchange/exchange/textos.h"

#include "core/convert/marcado.h"
#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/filaarticulo.h"
#include "database/articles/textos.h"
#include "interchange/exchange/procesador.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr const char* linesM[] = {"txt_21", "txt_22", "txt_23", "txt_24", "txt_25",
                                  "txt_26", "txt_27", "txt_28", "txt_29", "txt_30"};
constexpr const char* linesO[] = {"txt_31", "txt_32", "txt_33", "txt_34", "txt_35",
                                  "txt_36", "txt_37", "txt_38", "txt_39", "txt_40"};

// "=" lines give the first eight texts, with fonts from the second on.
struct LetteredText {
    const char *text, *font;
};
constexpr LetteredText lettered[] = {
    {"des_plu1", nullptr},    {"des_plu2", "tip_let2"}, {"des_plu3", "tip_let3"}, {"des_plu4", "tip_let4"},
    {"des_plu5", "tip_let5"}, {"des_plu6", "tip_let6"}, {"des_plu7", "tip_let7"}, {"des_plu8", "tip_let8"},
};

// Only blanks at the end go; those in front remain part of the text.
QString line(const QString& text, Campo field) { return trimEnd(texto(text, field)); }

// The array type makes the compiler insist on ten columns. The fields run from places 8 to 32 for
// the first text up to 233 to 257 for the tenth, the full length of such a line.
Columns tenTexts(const QString& text, const char* const (&columns)[CamposTexto::Textos]) {
    Columns values;
    for (int i = 0; i < CamposTexto::Textos; ++i) values.append({columns[i], line(text, CamposTexto::de(i))});
    return values;
}

Columns letteredTexts(const QString& text) {
    Columns values;
    // The key fills places 2 to 7 and place 8 is not read. The first text takes 9 to 33; then each
    // font digit stands right before its text: the second font at 34 and its text at 35 to 59, the
    // next font at 60. Hence the step of 26.
    int at = 9;
    for (const auto& [column, font] : lettered) {
        if (font) values.append({font, leadingNumber(texto(text, {at - 1, 1}))});
        values.append({column, line(text, {at, 25})});
        at += 26;
    }
    return values;
}

// A line with `=` names its article by section and number, which have to be looked up; if several
// live articles share them, the oldest row wins. Other lines carry the code itself.
int articleCode(const LineaEntrada& linea) {
    if (linea.texto[0] != u'=') return numero(linea.texto, CamposTexto::codigo);
    const Values key{numero(linea.texto, {2, 2}), numero(linea.texto, {4, 4})};
    const Value code = linea.tienda.value(
        "select codigo from articulo where secc_maqui=? and plu=? and borrado=0 order by rowid", key);
    return int(code.whole());
}

// Tables that have a row for each article.
constexpr const char *furtherLines = "select * from lintxt2040 where codigo=?",
                     *longTexts = "select * from text15 where codigo=?";

// A missing row counts as blank texts, so blank texts don't differ from it. Blanks around a text
// don't matter either.
bool differ(Recordset& row, const Columns& columns) {
    return std::ranges::any_of(columns, [&](const ColumnValue& column) {
        return trimBlanks(column.value.text()) !=
               (row.eof() ? QString() : trimBlanks(row[column.name].text()));
    });
}

// The scales get these texts only with the article.
void storeBeside(Recordset& article, const char* query, Columns columns, const ColumnValue& flag) {
    // There are three cases. Texts that differ mark the article for sending and are stored. Equal
    // texts with a row are written again, which sets the flag. Blank texts without a row leave
    // nothing behind, so no empty rows arise.
    Recordset row = article.database().query(query, {article["codigo"]});
    if (differ(row, columns)) {
        storeRow(article, {{"tran_plu", NoEnviado}});
    } else if (row.eof()) {
        return;
    }
    // The flag joins the columns only after the comparison; otherwise a mere difference in the
    // flag would send the article again.
    columns.append(flag);
    if (row.eof())
        columns += Columns{
            {"codigo", article["codigo"]}, {"plu", article["plu"]}, {"mostrador", article["secc_maqui"]}};
    storeRow(row, columns);
}

// With upper.txt the lines Z to O of an article are one long text; the last of them stores it.
void gather(LineaEntrada& linea, Recordset& article) {
    TextoLargo& gathered = linea.acumulado;
    const QChar kind = linea.texto[0];
    const int code = int(article["codigo"].whole());
    // A first line or another article starts the text anew, so the rest of an unfinished text
    // never ends up in the next article.
    if (kind == u'Z' || kind == u'=' || gathered.codigo != code) gathered = {code, {}};
    gathered.lineas += texto(linea.texto, CamposTexto::largo);
    const QString whole = UnirLineas(gathered.lineas, {25 * CamposTexto::Textos});
    // Without an O line the gathered text is never stored. An empty one leaves the stored text
    // alone.
    if (kind == u'O' && !whole.isEmpty())
        storeBeside(article, longTexts, {{"text1", whole}}, {"tran_txt15", " "});
    linea.dato = QString();
}

bool saveTexts(LineaEntrada& linea) {
    const QChar kind = linea.texto[0];
    const QString body = linea.texto.mid(1);
    linea.dato = kind + (". " + body);
    // Set before the search, so that the window shows kind and text even when the article is
    // missing. Once it is found, the text below takes its place.
    Recordset article = ArticuloVivo(linea.tienda, articleCode(linea));
    if (article.eof()) return false;
    if (Marcas.ModoUpper) {
        gather(linea, article);
        return true;
    }
    linea.dato = (kind == u'Z' || kind == u'=' ? "1. " : "2. ") + body;
    // Texts 21 to 40 have a table of their own and go through the comparison in storeBeside. The
    // lines below change the article itself and always mark it as not sent.
    if (kind == u'M' || kind == u'O') {
        const Columns texts = tenTexts(linea.texto, kind == u'M' ? linesM : linesO);
        storeBeside(article, furtherLines, texts, {"tran_txt2", " "});
        return true;
    }
    Columns columns = kind == u'='   ? letteredTexts(linea.texto)
                      : kind == u'Z' ? tenTexts(linea.texto, CamposTexto::Z)
                                     : tenTexts(linea.texto, CamposTexto::Y);
    for (const char* flag :
         {"tran_texto", "tran_plu", "tran_plukd40", "tran_textokd40", "tran_tx1", "tran_tx1kd40"})
        columns.append(ColumnValue{flag, NoEnviado});
    storeRow(article, columns);
    return true;
}

}  // namespace

void GuardarTextosAparte(Recordset& article, const FueraDeLinea& beside) {
    Columns lines;
    // `lineas` must hold all LineasAdicionales texts. Index 9 goes to txt_30 and index 10 to
    // txt_31, the first column of the second table.
    for (int i = 0; i < LineasAdicionales; ++i)
        lines.append(
            {i < CamposTexto::Textos ? linesM[i] : linesO[i - CamposTexto::Textos], beside.lineas[i]});
    storeBeside(article, furtherLines, lines, {"tran_txt2", " "});

    // Where the other shop has no long text, only one that came from there goes. Whoever writes one in this
    // shop leaves another mark than a transfer does.
    Recordset stored = article.database().query(longTexts, {article["codigo"]});
    // PorEnviar is the mark set at the end of this function when both texts were taken from the
    // other shop. Any other mark means that this shop has a say in the text.
    const bool fromThere = stored.eof() || stored["tran_txt15"].text() == PorEnviar;
    Columns texts;
    // A text is taken if the stored ones came from there, if it isn't blank, or if this shop has
    // none in its place. For example, own text1 "abc" stays when both arriving texts are blank,
    // while the blank text2 is taken. The stored column is read last, because `fromThere` also
    // covers the missing row.
    for (int i = 0; const char* column : {"text1", "text2"})
        if (const QString& text = beside.largos[i++];
            fromThere || !isBlank(text) || isBlank(stored[column].text()))
            texts.append({column, text});
    // The old text goes into the log before it is overwritten below, as it is kept nowhere else
    // here.
    if (!fromThere && differ(stored, texts))
        EscribirLog(u"Artículo %1: su texto largo sustituye al de esta tienda: %2 %3"_qs.arg(
            article["codigo"].text(), EnUnaLinea(stored["text1"].text()),
            EnUnaLinea(stored["text2"].text())));
    // If one text was held back, the mark becomes NoEnviado, so the next transfer still sees the
    // shop's own text and spares it again.
    const bool all = texts.size() == beside.largos.size();
    storeBeside(article, longTexts, texts, {"tran_txt15", all ? PorEnviar : NoEnviado});
}

// A single pass keeps the lines in file order, which gather() needs to join a long text and to end
// it with its O line.
const Procesador ImportarGlobalDatTextos{
    ListasGlobalDat::Textos, LetraPropia, {{"", "  + TXT", "(No COD.) + TXT", saveTexts}}};
