#pragma once
#include <QDateTime>
#include <QString>
#include <optional>

// How dates and numbers are written: in the Spanish way, whatever the environment's LANG says.
struct Regional {
    QChar decimalSign = u',';
    QChar groupSign = u'.';

    QString date(QDate day) const;                  // "dd/mm/yy"
    QString dateTime(QDate day, QTime time) const;  // "dd/mm/yy hh:mm:ss", at midnight the date alone
    QString dateTime(const QDateTime& moment) const { return dateTime(moment.date(), moment.time()); }

    // Day, month, year in this order, with any separator; years of two digits as fullYear() reads them, or of
    // four. ISO dates too. Nothing when the text is no calendar date.
    std::optional<QDate> readDate(QStringView text, bool monthFirst = false) const;
};

const Regional& regional();

int fullYear(int year);  // 68 gives 2068, 69 gives 1969, 1999 stays

// Days and months outside the calendar roll over: 31.02.1999 gives 03.03.1999.
QDate rolledDate(int day, int month, int year);
