#pragma once
#include <QRegularExpression>
#include <QString>
#include <cmath>
#include <limits>

#include "core/shop/lotes.h"
#include "platform/text/numbers.h"

// The strict ways to read a field's text.

struct BadValue : LineaErronea {
    using LineaErronea::LineaErronea;
};

inline double strictNumber(const QString& text) {
    if (const auto number = regionalNumber(text)) return *number;
    throw BadValue(u"\"%1\" no es un número"_qs.arg(text));
}

// Why a text can't be trusted as a price; empty: it can. A price is read up to the first character that is no
// part of a number, so "2,75" would be 2.
inline QString priceFault(const QString& text) {
    static const QRegularExpression price(R"(^(?=.*[0-9])\s*[-+]?[\s0-9]*(\.[\s0-9]*)?$)");
    return price.match(text).hasMatch() ? QString() : u"\"%1\" no es un precio"_qs.arg(text);
}

// The same for a price in cents: one in euros, such as "13.00" or "13.", would be a hundredth of itself.
inline QString centsFault(const QString& text, int decimals = 0) {
    static const QRegularExpression point(R"([.,]([\s0-9]*))");
    const auto found = point.match(text);
    const qsizetype digits = found.captured(1).trimmed().size();
    const bool fits = !found.hasMatch() || (digits > 0 && digits <= decimals);
    return fits ? QString() : u"\"%1\" no son céntimos enteros"_qs.arg(text);
}

template <class Whole>
int fitted(double number) {
    const double whole = number == std::trunc(number) ? number : roundHalfEven(number);
    if (whole < std::numeric_limits<Whole>::min() || whole > std::numeric_limits<Whole>::max())
        throw BadValue(plainNumber(number) + " está fuera de rango");
    return int(whole);
}

template <class Whole = qint32>
int strictWhole(const QString& text) {
    return fitted<Whole>(strictNumber(text));
}
