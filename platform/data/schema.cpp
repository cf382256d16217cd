/*
 * Translates between Column and the text that declares it in CREATE TABLE. Both directions go
 * through the table types: columnDefinition() looks up the type and fills in its rule,
 * columnFromDefinition() looks up the declared word. They also share emptyTextRule(), whose exact
 * text is what tells later that a column refuses the empty text.
 */
#include "platform/data/schema.h"

#include <array>

namespace {

struct TypeWords {
    ColumnType type;
    QLatin1String word;  // none may make SQLite turn texts into numbers, nor 5 into 5.0
    const char*
        rule;  // %1: the column; SQLite tells a broken rule by its text, so none may begin with a bracket
};

// NULL passes these rules, because SQLite refuses a row only when a CHECK is false, not when it is
// NULL. A text fails the ranges, as SQLite sorts texts after all numbers.
constexpr std::array types = {
    TypeWords{ColumnType::Boolean, QLatin1String("BOOLEAN"), "DEFAULT 0 CHECK(%1 IN (0,-1))"},
    TypeWords{ColumnType::Byte, QLatin1String("BYTE"), "CHECK(0<=%1 AND %1<=255)"},
    TypeWords{ColumnType::Integer, QLatin1String("SHORT"), "CHECK(-32768<=%1 AND %1<=32767)"},
    TypeWords{ColumnType::Long, QLatin1String("LONG"), "CHECK(-2147483648<=%1 AND %1<=2147483647)"},
    TypeWords{ColumnType::Currency, QLatin1String("CURRENCY"), "CHECK(typeof(%1)<>'text')"},
    TypeWords{ColumnType::Single, QLatin1String("SINGLE"), "CHECK(typeof(%1)<>'text')"},
    TypeWords{ColumnType::Double, QLatin1String("NUMBER"), "CHECK(typeof(%1)<>'text')"},
    TypeWords{ColumnType::DateTime, QLatin1String("DATETIME"), "CHECK(%1 IS NULL OR date(%1) IS NOT NULL)"},
    TypeWords{ColumnType::Text, QLatin1String("TEXT"), "COLLATE NOCASE CHECK(length(%1)<=%2)"},
    TypeWords{ColumnType::Binary, QLatin1String("BLOB"), ""},
    TypeWords{ColumnType::Memo, QLatin1String("LONGTEXT"), "COLLATE NOCASE"},
    TypeWords{ColumnType::BigInteger, QLatin1String("BIGNUMBER"), "CHECK(typeof(%1)<>'text')"},
    TypeWords{ColumnType::Numeric, QLatin1String("NUMERIC"), "CHECK(typeof(%1)<>'text')"},
};

constexpr int defaultTextSize = 255;

}  // namespace

QString quotedName(const QString& name) {
    QString clean = name;
    // SQLite has no way to write a bracket inside [ ], so they are dropped: "a]b" becomes [ab].
    clean.remove(u'[').remove(u']');
    return u'[' + clean + u']';
}

// Tables already made hold this text, so another wording would make their columns read back as
// allowing the empty text.
QString emptyTextRule(const QString& name) { return u" CHECK(NOT " + quotedName(name) + u"='')"; }

QString columnDefinition(const Column& column) {
    const QString name = quotedName(column.name);
    const int size = column.size > 0 ? column.size : defaultTextSize;
    for (const TypeWords& words : types) {
        if (words.type != column.type) continue;
        QString definition = name + u' ' + words.word;
        if (column.type == ColumnType::Text) definition += u'(' + QString::number(size) + u')';
        QString rule = QString::fromLatin1(words.rule);
        // A Text named codigo of size 10 becomes "[codigo] TEXT(10) COLLATE NOCASE
        // CHECK(length([codigo])<=10)".
        rule.replace("%1", name).replace("%2", QString::number(size));
        if (!rule.isEmpty()) definition += u' ' + rule;
        if (column.isText() && !column.allowEmpty) definition += emptyTextRule(column.name);
        return definition;
    }
    return name;
}

Column columnFromDefinition(const QString& name, const QString& declaredType, const QString& tableSql) {
    // Memo stays for a declared word that isn't in the table.
    Column column{.name = name, .type = ColumnType::Memo};
    const QString word = declaredType.section(u'(', 0, 0).trimmed().toUpper();
    for (const TypeWords& words : types)
        if (word == words.word) column.type = words.type;
    if (column.type == ColumnType::Text) {
        // "TEXT(10)" gives 10; plain "TEXT" gives 0 and so the default size.
        column.size = declaredType.section(u'(', 1).section(u')', 0, 0).toInt();
        if (column.size == 0) column.size = defaultTextSize;
    }
    // The short search comes first and spares most tables without the rule the slower one that
    // ignores case.
    column.allowEmpty = !column.isText() || !tableSql.contains(u"=''") ||
                        !tableSql.contains(emptyTextRule(name), Qt::CaseInsensitive);
    return column;
}
