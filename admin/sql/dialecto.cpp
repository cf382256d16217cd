#include "admin/sql/dialecto.h"

#include <QRegularExpression>
#include <QStringList>
#include <optional>

#include "platform/data/schema.h"
#include "platform/data/value.h"
#include "platform/text/regional.h"

namespace {

// Blanks, texts, names in [ ], dates in # #, words and single signs.
QStringList split(const QString& sql) {
    static const QRegularExpression piece(
        R"(\s+|'(?:[^']|'')*'|"(?:[^"]|"")*"|\[[^\]]*\]|#[^#]*#|[\w$]+|.)",
        QRegularExpression::UseUnicodePropertiesOption | QRegularExpression::DotMatchesEverythingOption);
    QStringList pieces;
    for (auto found = piece.globalMatch(sql); found.hasNext();) pieces.append(found.next().captured());
    return pieces;
}

bool isSpace(const QString& piece) { return piece.trimmed().isEmpty(); }
bool is(const QString& piece, const char* word) { return piece.compare(word, Qt::CaseInsensitive) == 0; }

qsizetype next(const QStringList& pieces, qsizetype from) {
    do ++from;
    while (from < pieces.size() && isSpace(pieces[from]));
    return from;
}

qsizetype closing(const QStringList& pieces, qsizetype open) {
    int depth = 0;
    for (qsizetype i = open; i < pieces.size(); ++i) {
        if (pieces[i] == "(") ++depth;
        if (pieces[i] == ")" && --depth == 0) return i;
    }
    return pieces.size();
}

QString text(const QString& quoted) {
    QString inner = quoted.mid(1, quoted.size() - 2).replace("\"\"", "\"");
    return '\'' + inner.replace("'", "''") + '\'';
}

std::optional<QDate> readDate(const QString& written) {
    const QStringList parts = written.split(QRegularExpression("[-/]"));
    if (parts.size() != 3) return {};
    const int a = parts[0].toInt(), b = parts[1].toInt(), c = parts[2].toInt();
    for (const QDate date :
         {parts[0].size() == 4 ? QDate(a, b, c) : QDate(fullYear(c), a, b), QDate(fullYear(c), b, a)})
        if (date.isValid()) return date;
    return {};
}

// As written where it is neither a date nor a time.
QString moment(const QString& written) {
    const QStringList parts = written.mid(1, written.size() - 2).simplified().split(' ');
    const auto date = readDate(parts[0]);
    const QString clock = parts.value(date ? 1 : 0);
    const QTime time = QTime::fromString(clock, clock.count(':') == 2 ? "h:m:s" : "h:m");
    if (!date && !time.isValid()) return written;
    const Value value = date ? Value(*date, time) : Value(time);
    return '\'' + value.text() + '\'';
}

struct TypeWord {
    ColumnType type;
    const char* words;
};

constexpr TypeWord typeWords[] = {
    {ColumnType::Boolean, "boolean bit yesno logical"},
    {ColumnType::Byte, "byte tinyint"},
    {ColumnType::Integer, "short smallint"},
    {ColumnType::Long, "long integer int counter autoincrement"},
    {ColumnType::Currency, "currency money"},
    {ColumnType::Single, "single real"},
    {ColumnType::Double, "double float number"},
    {ColumnType::DateTime, "datetime date time"},
    {ColumnType::Text, "text char varchar string"},
    {ColumnType::Binary, "binary longbinary blob"},
    {ColumnType::Memo, "memo longtext note"},
    {ColumnType::Numeric, "decimal numeric"},
};

std::optional<ColumnType> typeOf(const QString& word) {
    for (const TypeWord& line : typeWords)
        if (QString(line.words).split(' ').contains(word.toLower())) return line.type;
    return {};
}

// Writes the definition of one column, whose name stands at `name`, in the words of the engine.
void defineColumn(QStringList& pieces, qsizetype name) {
    const qsizetype word = next(pieces, name);
    const auto type = word < pieces.size() ? typeOf(pieces[word]) : std::nullopt;
    if (!type) return;
    Column column{.name = pieces[name], .type = *type};
    qsizetype last = word;
    if (const qsizetype open = next(pieces, word); pieces.value(open) == "(") {
        column.size = pieces.value(next(pieces, open)).toInt();
        last = closing(pieces, open);
    }
    for (qsizetype i = name; i <= last && i < pieces.size(); ++i) pieces[i].clear();
    pieces[name] = columnDefinition(column);
}

void defineColumns(QStringList& pieces) {
    const qsizetype verb = next(pieces, -1), kind = next(pieces, verb), table = next(pieces, kind);
    if (!is(pieces.value(kind), "table")) return;
    if (is(pieces[verb], "create")) {
        const qsizetype open = next(pieces, table);
        if (pieces.value(open) != "(") return;
        const qsizetype end = closing(pieces, open);
        for (qsizetype i = open; i < end; i = pieces[i] == "(" && i != open ? closing(pieces, i) : i + 1)
            if (i == open || pieces[i] == ",") defineColumn(pieces, next(pieces, i));
    } else if (is(pieces[verb], "alter")) {
        qsizetype add = next(pieces, table);
        if (!is(pieces.value(add), "add")) return;
        if (const qsizetype column = next(pieces, add); is(pieces.value(column), "column")) add = column;
        if (next(pieces, add) < pieces.size()) defineColumn(pieces, next(pieces, add));
    }
}

// isnull(x) is a test of its own here, not a function.
void testNull(QStringList& pieces, qsizetype word) {
    const qsizetype open = next(pieces, word);
    if (pieces.value(open) != "(") return;
    const qsizetype close = closing(pieces, open);
    if (close == pieces.size()) return;
    pieces[word] = "(";
    pieces[close] += " is null)";
}

}  // namespace

QString TraducirSql(const QString& sql) {
    QStringList pieces = split(sql);
    const qsizetype verb = next(pieces, -1);
    const bool aboutIndexes = (is(pieces.value(verb), "create") || is(pieces.value(verb), "drop")) &&
                              !is(pieces.value(next(pieces, verb)), "table");
    for (qsizetype i = 0; i < pieces.size(); ++i) {
        QString& piece = pieces[i];
        if (piece.startsWith('"') && piece.size() > 1) {
            piece = text(piece);
        } else if (piece.startsWith('#') && piece.size() > 1) {
            piece = moment(piece);
        } else if (is(piece, "true")) {
            piece = "-1";
        } else if (is(piece, "false")) {
            piece = "0";
        } else if (is(piece, "index") && !aboutIndexes) {
            piece = "[index]";
        } else if (is(piece, "isnull")) {
            testNull(pieces, i);
        }
    }
    defineColumns(pieces);
    return pieces.join(QString()).trimmed();
}
