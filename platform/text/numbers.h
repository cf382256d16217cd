#pragma once
#include <QString>
#include <optional>

// The one place where numbers become texts and texts numbers. Rounding works on the number's 15 decimal
// digits, not on the raw double, so that 2.675 rounds as the price list shows it.

// The number at the start of a text: blanks are skipped anywhere, only "." is a decimal sign, 0 when there is
// none. "12,5 kg" gives 12.
double leadingNumber(QStringView text);
int leadingWhole(QStringView text);  // without its fraction; too large a number gives the largest int

inline bool isDigit(QChar c) { return c >= u'0' && c <= u'9'; }  // QChar::isDigit() knows other scripts too

// The whole text as a number by the regional rules (blanks around allowed), or nothing.
std::optional<double> regionalNumber(QStringView text);

double roundHalfEven(double x, int decimals = 0);
double roundHalfUp(double x, int decimals = 0);  // halves away from zero

// At most 15 significant digits, no exponent, no trailing zeros, a decimal point: 5 and not 5.0.
QString plainNumber(double x);

// The same with the regional decimal sign.
QString regionalText(double x);

// By a mask of zeros such as "000" or "0.00": minimum width, halves away from zero, "-" in front. The decimal
// sign is the regional one unless told otherwise.
QString masked(double x, QLatin1String mask, QChar decimalSign = QChar());
// The same with so many decimals and no zeros in front.
QString withDecimals(double x, int decimals, QChar decimalSign = QChar());
