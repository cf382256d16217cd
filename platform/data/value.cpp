#include "platform/data/value.h"

#include <cmath>
#include <limits>

#include "platform/text/numbers.h"

namespace {

const QDate zeroDay(1899, 12, 30);

// By hand: a collection writes tens of thousands, and Qt prints each by way of a format.
QString isoText(QDate day, QTime time) {
    if (!day.isValid() || day.year() < 0 || day.year() > 9999) return {};
    char16_t text[] = u"0000-00-00 00:00:00";
    const auto put = [&](int place, int number) {
        text[place] = char16_t(u'0' + number / 10);
        text[place + 1] = char16_t(u'0' + number % 10);
    };
    put(0, day.year() / 100), put(2, day.year() % 100), put(5, day.month()), put(8, day.day());
    if (time == QTime(0, 0) || !time.isValid()) return QString::fromUtf16(text, 10);
    put(11, time.hour()), put(14, time.minute()), put(17, time.second());
    return QString::fromUtf16(text, 19);
}

}  // namespace

Value::Value(double number) {
    if (number == std::floor(number) && std::fabs(number) < 9e15) {
        held = qint64(number);
    } else {
        held = number;
    }
}

// A scale knows no summer time: it sells also in the hour that this machine's clock leaves out. So a day and
// a time that were read stay apart: a QDateTime may move them into the next hour.
Value::Value(QDate day, QTime time) {
    if (day.isValid()) held = isoText(day, time);
}

Value::Value(QTime time) {
    if (time.isValid()) held = isoText(zeroDay, time);
}

Value::Value(const QDateTime& moment) : Value(moment.date(), moment.time()) {}

QString Value::text() const {
    if (const auto* text = std::get_if<QString>(&held)) return *text;
    if (const auto* whole = std::get_if<qint64>(&held)) return QString::number(*whole);
    if (const auto* number = std::get_if<double>(&held)) return plainNumber(*number);
    return {};
}

double Value::number() const {
    if (const auto* whole = std::get_if<qint64>(&held)) return double(*whole);
    if (const auto* number = std::get_if<double>(&held)) return *number;
    if (const auto* text = std::get_if<QString>(&held)) return leadingNumber(*text);
    return 0;
}

qint64 Value::whole() const {
    if (const auto* whole = std::get_if<qint64>(&held)) return *whole;
    const double rounded = roundHalfEven(number());
    if (std::fabs(rounded) < 0x1p63) return qint64(rounded);
    if (std::isnan(rounded)) return 0;
    return rounded > 0 ? std::numeric_limits<qint64>::max() : std::numeric_limits<qint64>::min();
}

QDate Value::date() const { return QDate::fromString(text().left(10), u"yyyy-MM-dd"); }

QTime Value::time() const {
    if (!date().isValid()) return {};
    const QTime time = QTime::fromString(text().mid(11, 8), u"HH:mm:ss");
    return time.isValid() ? time : QTime(0, 0);
}
