#include "platform/link/servercolumns.h"

#include <QRegularExpression>
#include <QSet>

namespace {

// Of an ENUM the first of its list, of a date 0000-00-00.
Value emptyValue(const QString& type) {
    static const QRegularExpression text("char|text|blob|binary|set|json");
    if (type.startsWith(u"enum")) return type.section(u'\'', 1, 1);
    return type.contains(text) ? Value("") : Value(0);
}

// MariaDB tells a default as SQL ('abc', b'1'), others as it is (abc). Of an expression, such as the current
// time, only the server knows the value.
Value defaultValue(const QString& text, const QString& type) {
    if (text.startsWith(u"b'")) return text.section(u'\'', 1, 1).toLongLong(nullptr, 2);
    if (text.size() > 1 && text.startsWith(u'\'') && text.endsWith(u'\''))
        return text.sliced(1, text.size() - 2).replace("''", "'");
    const Value empty = emptyValue(type);
    if (empty.isText()) return text.contains(u'(') ? empty : text;
    bool isNumber = false;
    const double number = text.toDouble(&isNumber);
    if (isNumber || text.isEmpty()) return number;
    return text[0].isDigit() ? Value(text) : Value();  // a date or an expression
}

}  // namespace

ServerColumn::ServerColumn(const QString& type, const Value& byDefault, bool takesNull, const QString& extra)
    : takesNull(takesNull),
      isEnum(type.startsWith(u"enum")),
      hasDefault(!byDefault.isNull() && byDefault.text() != u"NULL"),
      isNeeded(!takesNull && !hasDefault && extra.isEmpty()) {
    if (hasDefault) {
        initial = defaultValue(byDefault.text(), type);
    } else if (!takesNull) {
        initial = emptyValue(type);
    }
}

const char* lastingName(const QString& name) {
    static QSet<QByteArray> names;
    return names.insert(name.toLatin1())->constData();
}
