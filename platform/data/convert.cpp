/*
 * Fits a value to the type of the column it is meant for, or throws a DatabaseError that begins
 * with the column's name. convertFor() lets null and binary values through and sends the rest down
 * one path for texts, dates or numbers. Only the whole-number types are rounded and held against a
 * range; Double and Numeric keep the number as it was read.
 */
#include "platform/data/convert.h"

#include <cmath>

#include "platform/data/error.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

namespace {

struct Range {
    ColumnType type;
    double least, most;
};

// The BigInteger bounds stay inside the 64-bit limit of about 9.22e18, which a double can't hold
// exactly.
constexpr Range wholeRanges[] = {
    {ColumnType::Byte, 0, 255},
    {ColumnType::Integer, -32768, 32767},
    {ColumnType::Long, -2147483648.0, 2147483647.0},
    {ColumnType::BigInteger, -9.0e18, 9.0e18},
};

[[noreturn]] void refuse(int number, const Column& column, const QString& why) {
    throw DatabaseError(number, column.name + u": " + why);
}

Value asText(const Column& column, const Value& value) {
    const QString text = value.text();
    if (column.type == ColumnType::Text && text.size() > column.size)
        refuse(DatabaseError::TooLong, column, u"%1 characters, %2 fit"_qs.arg(text.size()).arg(column.size));
    if (text.isEmpty() && !column.allowEmpty)
        refuse(DatabaseError::EmptyText, column, "refuses an empty text");
    return text;
}

// A text is read with a decimal point, as files and SQL write it, or else by the regional rules.
Value asNumber(const Column& column, const Value& value) {
    if (!value.isText()) return value;
    const QString text = value.text().trimmed();
    bool plain = false;
    const double number = text.toDouble(&plain);
    if (plain && std::isfinite(number)) return number;
    if (const auto regional = regionalNumber(text)) return *regional;
    refuse(DatabaseError::NotANumber, column, u"\"%1\" is no number"_qs.arg(text));
}

Value asDate(const Column& column, const Value& value) {
    if (const QDate day = value.date(); day.isValid()) return {day, value.time()};
    if (const auto day = regional().readDate(value.text())) return *day;
    refuse(DatabaseError::NotANumber, column, u"\"%1\" is no date"_qs.arg(value.text()));
}

}  // namespace

Value convertFor(const Column& column, const Value& value) {
    if (value.isNull()) return value;
    if (column.isText()) return asText(column, value);
    if (column.type == ColumnType::Binary) return value;
    if (column.type == ColumnType::DateTime) return asDate(column, value);
    const Value number = asNumber(column, value);
    // A text has become a number by now, so one that is no number is refused and not taken for
    // false.
    if (column.type == ColumnType::Boolean) return number.isTrue();
    for (const Range& range : wholeRanges) {
        if (range.type != column.type) continue;
        // Rounding comes before the test: for a Byte, 255.4 becomes 255 and fits, while 255.5 goes
        // to the even 256 and is refused.
        const double whole = roundHalfEven(number.number());
        if (whole < range.least || whole > range.most)
            refuse(DatabaseError::OutOfRange, column, u"%1 is out of range"_qs.arg(number.text()));
        return whole;
    }
    return number;
}

Value neutralValue(const Column& column) {
    switch (column.type) {
        // A space passes asText() even where the column refuses an empty text.
        case ColumnType::Text:
            return " ";
        case ColumnType::Long:
        case ColumnType::Numeric:
        case ColumnType::Boolean:
        case ColumnType::Double:
        case ColumnType::BigInteger:
            return 0;
        default:
            return {};
    }
}
