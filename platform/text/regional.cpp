/*
 * Holds one fixed set of regional signs and converts dates. readDate() collects three numbers and
 * how many digits each had, and tells by those widths where the year stands; fullYear() completes
 * a year of two digits.
 */
#include "platform/text/regional.h"

#include <QStringList>

#include "platform/text/numbers.h"

const Regional& regional() {
    static const Regional spanish;
    return spanish;
}

QString Regional::date(QDate day) const { return day.toString(u"dd/MM/yy"); }

QString Regional::dateTime(QDate day, QTime time) const {
    return time == QTime(0, 0) ? date(day) : date(day) + time.toString(u" HH:mm:ss");
}

std::optional<QDate> Regional::readDate(QStringView text, bool monthFirst) const {
    int numbers[3] = {0, 0, 0};
    int widths[3] = {0, 0, 0};
    int part = 0;
    for (QChar c : text.trimmed()) {
        if (isDigit(c)) {
            // The limit of four digits also keeps the number far from overflowing.
            if (++widths[part] > 4) return {};
            numbers[part] = numbers[part] * 10 + (c.unicode() - u'0');
        } else if ((c == u'/' || c == u'-' || c == u'.') && widths[part] > 0 && part < 2) {
            ++part;
        } else {
            return {};
        }
    }
    const bool yearFirst = widths[0] == 4;
    // One or three digits are a year that was cut or not typed to its end.
    if (part != 2 || (yearFirst ? widths[2] == 0 : widths[2] != 2 && widths[2] != 4)) return {};
    // The bool serves as an index: with the day first, the month is numbers[1] and the day
    // numbers[0]; monthFirst swaps them.
    const QDate day = yearFirst ? QDate(numbers[0], numbers[1], numbers[2])
                                : QDate(fullYear(numbers[2]), numbers[!monthFirst], numbers[monthFirst]);
    if (!day.isValid()) return {};
    return day;
}

int fullYear(int year) { return year >= 100 ? year : year <= 68 ? 2000 + year : 1900 + year; }

QDate rolledDate(int day, int month, int year) {
    // Months are added to a 1st, which every month has, so no day is clipped: 31, 2, 1999 goes to
    // 1 February and then 30 days on, to 3 March.
    return QDate(fullYear(year), 1, 1).addMonths(month - 1).addDays(day - 1);
}
