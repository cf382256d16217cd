#include "platform/forms/entryrules.h"

#include <algorithm>

#include "platform/text/numbers.h"
#include "platform/text/regional.h"

EntryRules EntryRules::digits(int most) {
    return {.limit = most, .refuse = [](QChar key, const QString&) { return !isDigit(key); }};
}

EntryRules EntryRules::decimal(int characters, int decimals, int wholeDigits) {
    const QChar sign = regional().decimalSign;
    return {
        .limit = characters,
        .refuse = [=](QChar key, const QString&) { return !isDigit(key) && (key != sign || decimals == 0); },
        .turn = [=](QChar key) { return key == u'.' || key == u',' ? sign : key; },
        .fits =
            [=](const QString& text) {
                const QStringList parts = text.split(sign);
                return parts.size() <= 2 && parts.value(1).size() <= decimals &&
                       (wholeDigits == 0 || parts[0].size() <= wholeDigits);
            },
    };
}

bool EntryRules::admit(const QString& head, QString& entered, const QString& tail) const {
    if (entered.isEmpty()) return true;
    if (limit > 0) {
        const int most = entered.size() > 1 ? std::max(limit, pasteLimit) : limit;
        const qsizetype room = most - head.size() - tail.size();
        if (room <= 0 || (entered.size() > room && (refuse || fits))) return false;
        entered.truncate(room);
    }
    for (qsizetype i = 0; i < entered.size(); ++i) {
        if (turn) entered[i] = turn(entered[i]);
        if (refuse && refuse(entered[i], head + entered.left(i) + tail)) return false;
    }
    return !fits || fits(head + entered + tail);
}
