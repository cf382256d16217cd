#pragma once
#include <QStringList>

// What a typed day means that a list doesn't have: in the lists of a period another one stands for it.
enum class UnlistedDay { IsWrong, IsTheNext, IsThePrevious };

// The entry of a list that a typed number or day means, or -1. A number is the whole one at the beginning of
// the entry: 1 is not 10, and 01 is 1. A day without a year is the last such one up to the newest in the
// list. Where that would lie before the oldest day at which a period may end, it is in the year after if that
// is nearer to the newest: in January, 31/12 isn't the coming one.
int entryMeant(const QStringList& entries, const QString& typed, UnlistedDay unlisted);
