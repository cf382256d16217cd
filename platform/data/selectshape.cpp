/*
 * Decides whether the rows of a query can be traced back to rows of one table, and if so writes
 * the two statements that Recordset needs for it. topWords() cuts the query into words,
 * readShape() checks them and gives up with updatable false at the first thing it doesn't know,
 * and selectShape() keeps the answers. Giving up is the cautious outcome: the query still runs,
 * only for reading.
 */
#include "platform/data/selectshape.h"

#include <QHash>
#include <algorithm>
#include <optional>

#include "platform/data/schema.h"

namespace {

struct Word {
    QString text;  // lower case; a name in [ ] without them
    qsizetype begin, end;
    bool quoted = false;
};

// Words and signs outside brackets and texts; a bracketed part counts as the one word "(".
QList<Word> topWords(const QString& sql) {
    QList<Word> words;
    qsizetype i = 0;
    while (i < sql.size()) {
        const QChar c = sql[i];
        const qsizetype begin = i;
        // A semicolon makes no word, so one at the end stays out of the statements built later.
        if (c.isSpace() || c == u';') {
            ++i;
        } else if (c == u'\'') {
            // A doubled quote needs no special care: 'it''s' gives two text words side by side,
            // which together cover the same stretch.
            i = sql.indexOf(u'\'', i + 1);
            i = i < 0 ? sql.size() : i + 1;
            words.append({"'", begin, i});
        } else if (c == u'[') {
            i = sql.indexOf(u']', i + 1);
            i = i < 0 ? sql.size() : i + 1;
            // Marked as quoted so that a column called [from] isn't taken for the keyword.
            words.append({sql.mid(begin + 1, i - begin - 2), begin, i, true});
        } else if (c == u'(') {
            // Counts nesting and ignores brackets inside texts. As a subquery is a single word,
            // its own "from" or "group" is never found by find().
            int open = 0;
            bool inText = false;
            do {
                if (sql[i] == u'\'') inText = !inText;
                if (!inText && sql[i] == u'(') ++open;
                if (!inText && sql[i] == u')') --open;
                ++i;
            } while (open > 0 && i < sql.size());
            words.append({"(", begin, i});
        } else if (c.isLetterOrNumber() || c == u'_') {
            while (i < sql.size() && (sql[i].isLetterOrNumber() || sql[i] == u'_')) ++i;
            words.append({sql.mid(begin, i - begin).toLower(), begin, i});
        } else {
            ++i;
            words.append({QString(c), begin, i});
        }
    }
    return words;
}

std::optional<qsizetype> find(const QList<Word>& words, QStringView text, qsizetype from) {
    for (qsizetype i = from; i < words.size(); ++i)
        if (!words[i].quoted && words[i].text == text) return i;
    return {};
}

bool isNumber(const Word& word) { return !word.quoted && word.text[0].isDigit(); }

SelectShape readShape(const QString& sql) {
    SelectShape shape;
    const QList<Word> words = topWords(sql);
    if (words.size() < 4 || words[0].text != u"select") return shape;
    const auto from = find(words, u"from", 1);
    if (!from || *from + 1 >= words.size()) return shape;

    for (qsizetype i = 1; i < *from; ++i) {
        const Word& word = words[i];
        // Leaves out numbers, texts, brackets, dots and operators, so "count(*)" or "a.b" makes
        // the query one to read only.
        const bool plain = word.quoted || word.text == u"*" || word.text == u"," || word.text[0].isLetter() ||
                           word.text[0] == u'_';
        if (!plain ||
            (!word.quoted && (word.text == u"distinct" || word.text == u"as" || word.text == u"all")))
            return shape;
        const auto isComma = [](const Word& one) { return !one.quoted && one.text == u","; };
        if (i > 1 && !isComma(word) && !isComma(words[i - 1])) return shape;  // another name without "as"
    }
    const Word& table = words[*from + 1];
    if (!table.quoted && !table.text[0].isLetter() && table.text[0] != u'_') return shape;
    const qsizetype next = *from + 2;
    // Anything else behind the table, such as a comma, a join or a second name, means more than
    // the plain form.
    if (next < words.size() && words[next].text != u"where" && words[next].text != u"order") return shape;
    // Grouped or united rows are no rows of the table, and the rowid order added at the end can't
    // follow a limit.
    for (const char16_t* word : {u"group", u"union", u"limit"})
        if (find(words, word, next)) return shape;

    const auto order = find(words, u"order", next);
    // "order by 2" counts the columns of the query.
    const bool byPlace = order && std::any_of(words.begin() + *order, words.end(), isNumber);
    // Positions rather than words are used from here on, because the words were put in lower case
    // and texts in the condition must stay as written.
    const qsizetype end = words.last().end;
    const QString columns = sql.mid(words[0].end, words[*from].begin - words[0].end).trimmed();
    shape.updatable = true;
    shape.tableName = sql.mid(table.begin, table.end - table.begin).remove(u'[').remove(u']');
    shape.table = quotedName(shape.tableName);
    // "select codigo, importe from t order by 2" becomes "SELECT codigo, importe,rowid FROM [t]
    // order by 2,rowid": the columns go in front so that 2 still means importe. The rowid at the
    // end settles the order of equal rows.
    shape.idsSql = u"SELECT " + (byPlace ? QString(columns + u',') : QString()) + u"rowid FROM " +
                   shape.table + u' ' + sql.mid(table.end, end - table.end) +
                   (order ? u",rowid" : u" ORDER BY rowid");
    shape.fetchSql = u"SELECT " + columns + u" FROM " + shape.table + u" WHERE rowid=?";
    return shape;
}

}  // namespace

// Services ask the same ones thousands of times.
SelectShape selectShape(const QString& sql) {
    constexpr qsizetype kept = 100;
    static QHash<QString, SelectShape> shapes;
    if (const auto known = shapes.constFind(sql); known != shapes.constEnd()) return *known;
    // Emptied as a whole when full; callers hold copies, so theirs stay valid.
    if (shapes.size() >= kept) shapes.clear();
    return *shapes.insert(sql, readShape(sql));
}
