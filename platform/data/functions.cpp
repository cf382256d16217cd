#include <QDate>
#include <algorithm>
#include <string_view>

#include "platform/data/connection.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

namespace {

// Sorting of texts: letters by their base letter first, then accents; case never counts. The tables cover the
// characters of Windows-1252, which is all that this system stores.
char16_t upper(char16_t c) {
    if (c < 0x80) return c >= u'a' && c <= u'z' ? char16_t(c - 32) : c;
    return QChar(c).toUpper().unicode();
}

char16_t base(char16_t upperCase) {
    static constexpr std::u16string_view latin = u"AAAAAAACEEEEIIIIDNOOOOO\u00D7OUUUUY";
    if (upperCase >= 0xC0 && upperCase < 0xC0 + latin.size()) return latin[upperCase - 0xC0];
    return upperCase;
}

// The collation gets UTF-8; two ASCII texts, nearly all, are compared in place.
int compareTexts(void*, int sizeA, const void* a, int sizeB, const void* b) {
    const auto* left = static_cast<const unsigned char*>(a);
    const auto* right = static_cast<const unsigned char*>(b);
    const int shorter = std::min(sizeA, sizeB);
    // What both begin with decides nothing, accents or not. A character is never entered in its middle.
    int i = int(std::mismatch(left, left + shorter, right).first - left);
    while (i > 0 && i < shorter && (left[i] & 0xC0) == 0x80) --i;
    for (; i < shorter; ++i) {
        if ((left[i] | right[i]) & 0x80) break;
        const int difference = upper(left[i]) - upper(right[i]);
        if (difference != 0) {
            // A later accent can't change an order that is decided here.
            return difference;
        }
    }
    if (i == shorter) return sizeA - sizeB;
    const QString textA = QString::fromUtf8(reinterpret_cast<const char*>(left + i), sizeA - i);
    const QString textB = QString::fromUtf8(reinterpret_cast<const char*>(right + i), sizeB - i);
    int accent = 0;
    for (qsizetype k = 0; k < std::min(textA.size(), textB.size()); ++k) {
        const char16_t x = upper(textA[k].unicode()), y = upper(textB[k].unicode());
        if (base(x) != base(y)) return base(x) - base(y);
        if (accent == 0) accent = x - y;
    }
    if (textA.size() != textB.size()) return int(textA.size() - textB.size());
    return accent;
}

QString textOf(sqlite3_value* value) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(value));
    return text ? QString::fromUtf8(text, sqlite3_value_bytes(value)) : QString();
}

// val(x): the leading number of a text, 0 when there is none.
void val(sqlite3_context* context, int, sqlite3_value** arguments) {
    const Value number(leadingNumber(textOf(arguments[0])));
    if (number.number() == double(number.whole())) {
        sqlite3_result_int64(context, number.whole());
    } else {
        sqlite3_result_double(context, number.number());
    }
}

// cdate(x): a day written "dd/mm/yy" as a date of this database; null when it is none.
void cdate(sqlite3_context* context, int, sqlite3_value** arguments) {
    if (const auto day = regional().readDate(QStringView(textOf(arguments[0])).left(10))) {
        const QByteArray iso = Value(*day).text().toUtf8();
        sqlite3_result_text(context, iso.data(), int(iso.size()), SQLITE_TRANSIENT);
    }
}

}  // namespace

void installFunctions(sqlite3* handle) {
    sqlite3_create_collation(handle, "NOCASE", SQLITE_UTF8, nullptr, compareTexts);
    const int kind = SQLITE_UTF8 | SQLITE_DETERMINISTIC;
    sqlite3_create_function(handle, "val", 1, kind, nullptr, val, nullptr, nullptr);
    sqlite3_create_function(handle, "cdate", 1, kind, nullptr, cdate, nullptr, nullptr);
}
