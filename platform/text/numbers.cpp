/*
 * Turns doubles into decimal digits and back, and reads numbers from texts. Decimal takes a double
 * apart into at most 15 digits and a power of ten; masks, plain texts and rounding near a half
 * work on these, so they agree on where a half lies. rounded() spares that work for values away
 * from a half. The two readers filter a text down to what std::from_chars understands, which knows
 * no locale, and parse() does the rest.
 */
#include "platform/text/numbers.h"

#include <charconv>
#include <climits>
#include <cmath>
#include <cstdlib>

#include "platform/text/regional.h"

namespace {

// 2.675 is stored as about 2.67499999999999982; 15 digits give 2.67500000000000 again, while 17
// would bring the error back.
constexpr int significantDigits = 15;

// A number as decimal digits: 0.d1d2d3... times 10 to the power of `point`.
struct Decimal {
    // Zero has no digits, no sign and point 0. Infinity and NaN end up the same, so their text is
    // "0".
    bool negative = false;
    QByteArray digits;
    int point = 0;

    explicit Decimal(double x) {
        if (x == 0 || !std::isfinite(x)) return;
        char buffer[40] = {};
        std::to_chars(buffer, std::end(buffer) - 1, std::fabs(x), std::chars_format::scientific,
                      significantDigits - 1);
        negative = x < 0;
        digits.append(buffer[0]).append(buffer + 2, significantDigits - 1);
        // The buffer reads like 1.25000000000000e+01: the 'e' is at index 16 and the exponent
        // starts at 17. One is added because our point stands before the first digit: 12.5 is
        // "125" with point 2. The zero kept at the buffer's end stops atoi().
        point = std::atoi(buffer + 2 + significantDigits) + 1;
        trim();
    }

    void trim() {
        while (digits.endsWith('0')) digits.chop(1);
        if (digits.isEmpty()) {
            negative = false;
            point = 0;
        }
    }

    void round(int decimals, bool halfToEven) {
        const qsizetype keep = qsizetype(point) + decimals;
        if (keep >= digits.size()) return;
        // Even the first digit lies behind the one that decides: 0.0009 to 2 decimals has point -3
        // and can't round up.
        if (keep < 0) {
            digits.clear();
            return trim();
        }
        const char next = digits[keep];
        // trim() has taken the zeros at the end, so a 5 in the last place is an exact half. To 2
        // decimals, 2.665 gives 2.66 with halfToEven and 2.67 without; 2.675 gives 2.68 either
        // way.
        const bool exactHalf = next == '5' && keep + 1 == digits.size();
        // With no digit kept, a zero stands in front and counts as even: 0.5 gives 0.
        const bool lastIsOdd = keep > 0 && ((digits[keep - 1] - '0') & 1);
        const bool up = exactHalf && halfToEven ? lastIsOdd : next >= '5';
        digits.truncate(keep);
        if (up) increment();
        trim();
    }

    void increment() {
        qsizetype i = digits.size() - 1;
        while (i >= 0 && digits[i] == '9') digits[i--] = '0';
        if (i >= 0) {
            ++digits[i];
        } else {
            // All were nines, or none was left: 9.99 to 1 decimal becomes "100" with point 2,
            // which is 10, and 0.005 to 2 decimals becomes "1" with point -1, which is 0.01.
            digits.prepend('1');
            ++point;
        }
    }

    QByteArray whole() const {
        if (point <= 0) return "0";
        return digits.left(point).leftJustified(point, '0');
    }

    QByteArray fraction() const {
        if (point >= digits.size()) return {};
        return point >= 0 ? digits.mid(point) : QByteArray(-point, '0') + digits;
    }

    QString text(QChar sign) const {
        QString result = QString::fromLatin1(whole());
        if (const QByteArray rest = fraction(); !rest.isEmpty()) result += sign + QString::fromLatin1(rest);
        return negative ? u'-' + result : result;
    }

    double value() const {
        const QByteArray text = whole() + '.' + fraction() + '0';
        double x = 0;
        std::from_chars(text.data(), text.data() + text.size(), x);
        return negative ? -x : x;
    }
};

double rounded(double x, int decimals, bool halfToEven) {
    if (!std::isfinite(x)) return x;
    // Away from a half, the digits need not be looked at.
    if (constexpr double powers[] = {1, 10, 100, 1000}; decimals >= 0 && decimals < int(std::size(powers))) {
        const double scaled = x * powers[decimals], nearest = std::rint(scaled);
        // Below 1e10 the product's error is far smaller than the margin of 0.001, so both ways of
        // rounding agree here. 2.671 goes by 267.1 to 2.67, while 2.675 is left to the digits. The
        // test for 0 keeps -0.3 from giving -0.
        if (std::fabs(scaled) < 1e10 && std::fabs(scaled - nearest) < 0.499)
            return nearest == 0 ? 0 : nearest / powers[decimals];
    }
    Decimal decimal(x);
    decimal.round(decimals, halfToEven);
    return decimal.value();
}

double parse(const QByteArray& text) {
    double x = 0;
    // x stays 0 when nothing can be read or the number is too large for a double. Reading stops at
    // what doesn't fit: "5 euros" arrives as "5e" and gives 5.
    std::from_chars(text.data(), text.data() + text.size(), x);
    return x;
}

}  // namespace

double leadingNumber(QStringView text) {
    QByteArray number;
    bool point = false, exponent = false, digits = false;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const char16_t c = text[i].unicode();
        const char previous = number.isEmpty() ? 0 : number.back();
        if (c == u' ' || c == u'\t' || c == u'\r' || c == u'\n') continue;
        if (isDigit(c)) {
            digits = true;
        } else if (c == u'.' && !point && !exponent) {
            point = true;
        } else if ((c == u'-' || c == u'+') && (number.isEmpty() || previous == 'e')) {
            // from_chars accepts no plus in front.
            if (c == u'+') continue;
        } else if ((c == u'e' || c == u'E') && digits && !exponent) {
            exponent = true;
            number.append('e');
            continue;
        } else {
            break;
        }
        number.append(char(c));
    }
    return parse(number);
}

// The bounds come before the cast, because casting a double beyond the range of int is undefined.
// "-2.9" gives -2.
int leadingWhole(QStringView text) { return int(qBound<double>(INT_MIN, leadingNumber(text), INT_MAX)); }

std::optional<double> regionalNumber(QStringView text) {
    const Regional& region = regional();
    text = text.trimmed();
    QByteArray number;
    bool digits = false, decimals = false;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar c = text[i];
        if (isDigit(c)) {
            digits = true;
            number.append(char(c.unicode()));
        } else if ((c == u'-' || c == u'+') && i == 0) {
            if (c == u'-') number.append('-');
        } else if (c == region.decimalSign && !decimals) {
            decimals = true;
            number.append('.');
        } else if (c != region.groupSign || !digits || decimals) {
            // A group sign between the first digit and the decimal sign is passed over, whatever
            // its place: "1.234,5" gives 1234.5 and "1.5" gives 15. Anywhere else it refuses the
            // text.
            return {};
        }
    }
    if (!digits) return {};
    return parse(number);
}

double roundHalfEven(double x, int decimals) { return rounded(x, decimals, true); }
double roundHalfUp(double x, int decimals) { return rounded(x, decimals, false); }

QString plainNumber(double x) { return Decimal(x).text(u'.'); }
QString regionalText(double x) { return Decimal(x).text(regional().decimalSign); }

QString masked(double x, QLatin1String mask, QChar decimalSign) {
    const qsizetype point = mask.indexOf(QLatin1Char('.'));
    const qsizetype wholeWidth = point < 0 ? mask.size() : point;
    const qsizetype decimals = point < 0 ? 0 : mask.size() - point - 1;
    Decimal decimal(x);
    decimal.round(int(decimals), false);
    QByteArray whole = decimal.whole();
    // The mask ".00" wants no zero in front: 0.5 gives ",50" with a decimal comma.
    if (whole == "0" && wholeWidth == 0) whole.clear();
    QString text = QString::fromLatin1(whole.rightJustified(wholeWidth, '0'));
    if (decimals > 0) {
        text += decimalSign.isNull() ? regional().decimalSign : decimalSign;
        text += QString::fromLatin1(decimal.fraction().leftJustified(decimals, '0'));
    }
    // The sign comes on top of the width: -5 by "000" is "-005". It is asked after rounding, so
    // -0.004 by "0.00" has none.
    return decimal.negative ? u'-' + text : text;
}

QString withDecimals(double x, int decimals, QChar decimalSign) {
    const QByteArray mask = "0." + QByteArray(qMax(0, decimals), '0');
    return masked(x, QLatin1String(mask), decimalSign);
}
