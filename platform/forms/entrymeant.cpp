/*
 * Finds the entry that a typed text means, in three steps: the same text, then the same number at
 * the beginning, then the same day. A day typed without a year gets one from the newest day in the
 * list. If the list lacks the day, UnlistedDay decides whether a neighbour stands for it.
 */
#include "platform/forms/entrymeant.h"

#include <QRegularExpression>
#include <map>

#include "platform/text/regional.h"

namespace {

int entryNumbered(const QStringList& entries, const QString& typed) {
    static const QRegularExpression zeros("^0+(?=\\d)"), goesOn("^[/.,:']?\\w");
    const QString wanted = QString(typed).remove(zeros);
    for (int entry = 0; entry < entries.size(); ++entry) {
        const QString text = QString(entries[entry]).remove(zeros);
        // Typed 1 finds "1 - North" or "01", but not "10" or "1.5", where the number goes on.
        if (text.startsWith(wanted) && !goesOn.match(text.mid(wanted.size())).hasMatch()) return entry;
    }
    return -1;
}

std::optional<QDate> inYear(const QString& dayAndMonth, int year) {
    return regional().readDate(QString(dayAndMonth + u'/' + QString::number(year)));
}

int entryOfDay(const QStringList& entries, const QString& typed, UnlistedDay unlisted) {
    std::map<QDate, int> listed;
    for (int entry = 0; entry < entries.size(); ++entry)
        if (const auto day = regional().readDate(entries[entry])) listed.emplace(*day, entry);
    if (listed.empty()) return -1;
    const QDate oldest = listed.begin()->first, newest = listed.rbegin()->first;

    std::optional<QDate> day = regional().readDate(typed);
    // 29/2 can be eight years back, as from 1904 to 1896.
    constexpr int leapYearsApart = 8;
    for (int year = newest.year(); !day && year >= newest.year() - leapYearsApart; --year) {
        const std::optional<QDate> such = inYear(typed, year);
        if (!such || *such > newest) continue;
        const bool endsBefore = unlisted == UnlistedDay::IsThePrevious && *such < oldest;
        const std::optional<QDate> later = endsBefore ? inYear(typed, year + 1) : std::nullopt;
        // With 2/1/2024 to 30/1/2024 listed, 31/1 is first taken as 31/1/2023, 364 days back;
        // 31/1/2024 is one day ahead and wins.
        day = later && newest.daysTo(*later) < such->daysTo(newest) ? later : such;
    }
    if (!day) return -1;

    const auto next = listed.lower_bound(*day);
    if (next != listed.end() && (next->first == *day || unlisted == UnlistedDay::IsTheNext))
        return next->second;
    return unlisted == UnlistedDay::IsThePrevious && next != listed.begin() ? std::prev(next)->second : -1;
}

}  // namespace

int entryMeant(const QStringList& entries, const QString& typed, UnlistedDay unlisted) {
    const int same = int(entries.indexOf(typed)), numbered = same < 0 ? entryNumbered(entries, typed) : same;
    return numbered < 0 ? entryOfDay(entries, typed, unlisted) : numbered;
}
