/*
 * Reads, stores and cleans up the longer texts of an article. The text of the kind Lineas is cut
 * into pieces that go to the article's own des_plu columns and on into lintxt2040; the other kinds
 * each have a column in text15. On reading, UnirLineas joins the pieces and works out where a word
 * was cut. GuardarTextosArticulo keeps the article's row open while the texts are stored, and
 * marks it for sending at the end.
 */
#include "database/articles/textos.h"

#include "core/shop/tienda.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "platform/text/records.h"

namespace {

// Pieces 0 to 19 go to the article's row, those from 20 on to lintxt2040.
constexpr int pieceWidth = 25, descriptionLines = 20, lastLine = 80;

QString lineColumn(int line) { return u"txt_%1"_qs.arg(line); }
QString longColumn(TextoArticulo which) { return u"text%1"_qs.arg(int(which)); }

// Sorted so that reading and writing take the same row if a code has several.
Recordset linesOf(const Database& shop, int code) {
    return shop.query("select * from lintxt2040 where codigo=? order by rowid", {code});
}

Recordset longTextsOf(const Database& shop, int code) {
    return shop.query("select * from text15 where codigo=? order by rowid", {code});
}

// The condition that a row of lintxt2040 holds nothing.
QString withoutLines() {
    // Null, empty and blank all count as nothing, and every additional line must be so. Both the
    // storing and the clean-up delete by this condition.
    QStringList terms;
    for (int line = PrimeraLineaAdicional; line <= lastLine; ++line)
        terms.append(u"trim(coalesce(%1,''))=''"_qs.arg(lineColumn(line)));
    return terms.join(" and ");
}

void putKey(Recordset& row, const RegArticulo& article) {
    row["codigo"] = article.codigo;
    row["plu"] = article.plu;
    row["mostrador"] = article.codi_ident;
}

void storePieces(const Database& shop, Recordset& row, RegArticulo article, const QString& text) {
    // Behind the end of the text, mid gives an empty piece, so a shorter text clears what a longer
    // one left. 60 characters give pieces of 25, 25 and 10, and the rest empty.
    const auto piece = [&](int number) { return text.mid(number * pieceWidth, pieceWidth); };
    for (int i = 0; i < descriptionLines; ++i) article.des_plu[i + 1] = piece(i);
    // Slot 0 is passed over, as des_plu[0] is the article's name and not part of this text.
    for (const ArticleColumn& column : articleColumns())
        if (column.name.startsWith(u"des_plu") && column.slot > 0) put(row, column.name, column.of(article));

    QStringList lines;
    for (int i = 0; i < LineasAdicionales; ++i) lines.append(piece(descriptionLines + i));
    // Writes a row even if all lines are empty, so the statement behind it removes such a row
    // again.
    GuardarLineas2040(article, lines);
    shop.execute("delete from lintxt2040 where codigo=? and " + withoutLines(), {article.codigo});
}

void storeLongText(const Database& shop, const RegArticulo& article, TextoArticulo which,
                   const QString& text) {
    Recordset row = longTextsOf(shop, article.codigo);
    if (row.eof()) {
        row.addNew();
        putKey(row, article);
    } else {
        row.edit();
    }
    // A blank text is stored as one space, which LeerTextoArticulo trims away and
    // LimpiarTextosVacios takes as empty.
    row[longColumn(which)] = isBlank(text) ? " " : text.left(LargoTexto(which));
    row["tran_txt15"] = NoEnviado;
    row.update();
}

}  // namespace

QString UnirLineas(const QStringList& lineas, QList<qsizetype> anchos) {
    const auto parts = [](QChar sign) { return sign.isSpace() || sign == u'^'; };
    // Of the longest lines, one that ends in a blank wins. `lineas` must hold at least one line,
    // since max has no answer for an empty range.
    const QString widest = std::ranges::max(
        lineas, {}, [](const QString& line) { return std::pair(line.size(), line.endsWith(u' ')); });
    // Takes the greatest length as the width at which the text was cut. "HARINA DE ", "TRIGO INTE"
    // and "GRAL" give width 10: the second line fills it without a closing blank, so "GRAL" joins
    // directly and the text reads "HARINA DE TRIGO INTEGRAL".
    if (widest.endsWith(u' ')) anchos.append(widest.size());
    QString text;
    bool runsOn = true;
    for (const QString& line : lineas) {
        if (!isBlank(line)) {
            if (!runsOn && !parts(text.back()) && !parts(line.front())) text += u' ';
            text += trimEnd(line);
        }
        // Stays true while the text is empty, so text.back() above is never asked of an empty
        // text.
        runsOn = text.isEmpty() || (!line.endsWith(u' ') && anchos.contains(line.size()));
    }
    return trimBlanks(text);
}

QString LeerTextoArticulo(int codigo, TextoArticulo cual) {
    const Database shop = Tienda();
    RegArticulo article;
    article.codigo = codigo;
    if (!LeerArticulo(article)) return {};
    // Starts behind des_plu[0], the name, and appends the additional lines in the order in which
    // storePieces cut them.
    if (cual == TextoArticulo::Lineas)
        return UnirLineas(QStringList(article.des_plu.begin() + 1, article.des_plu.end()) +
                          LeerLineas2040(codigo).lineas);
    Recordset row = longTextsOf(shop, codigo);
    return row.eof() ? QString() : trimBlanks(row[longColumn(cual)].text());
}

bool GuardarTextosArticulo(int codigo, const QMap<TextoArticulo, QString>& textos) {
    return storeTogether([&](const Database& shop) {
        RegArticulo article;
        article.codigo = codigo;
        // Also ends here for an article of a counter that the user isn't bound to, before anything
        // is written.
        if (!LeerArticulo(article)) return false;
        Recordset row = ArticuloVivo(shop, codigo);
        row.edit();
        for (auto one = textos.begin(); one != textos.end(); ++one) {
            if (one.key() == TextoArticulo::Lineas) {
                // Writes into the row opened above, so update must wait until all texts have been
                // handled.
                storePieces(shop, row, article, one.value());
            } else {
                storeLongText(shop, article, one.key(), one.value());
            }
        }
        markToSend(row, {"tran_plu"});
        row.update();
        return true;
    });
}

void LimpiarTextosVacios() {
    storeTogether([](const Database& shop) {
        shop.execute(
            "delete from text15 where (trim(text1)='' and trim(text2)='') or (text1 is null and text2 is "
            "null)");
        // The articles are marked before the rows go, because the marking finds them through these
        // very rows.
        const QString empty = " from lintxt2040 where " + withoutLines();
        shop.execute("update articulo set tran_plu='' where codigo in (select codigo" + empty + ")");
        shop.execute("delete" + empty);
    });
}

Lineas2040 LeerLineas2040(int codigo) {
    Lineas2040 read;
    Recordset row = linesOf(Tienda(), codigo);
    if (row.eof()) return read;
    for (int i = 0; i < LineasAdicionales; ++i)
        read.lineas[i] = row[lineColumn(PrimeraLineaAdicional + i)].text();
    read.enviadas = row["tran_txt2"].text() == Enviado;
    return read;
}

void GuardarLineas2040(const RegArticulo& articulo, const QStringList& lineas) {
    Recordset row = linesOf(Tienda(), articulo.codigo);
    // Edits the row in place if there is one, so that a code doesn't gather several.
    row.eof() ? row.addNew() : row.edit();
    putKey(row, articulo);
    // value(i) gives an empty text past the end of the list, so a short list clears the remaining
    // lines.
    for (int i = 0; i < LineasAdicionales; ++i) row[lineColumn(PrimeraLineaAdicional + i)] = lineas.value(i);
    row["tran_txt2"] = NoEnviado;
    row.update();
}
