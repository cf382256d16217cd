/*
 * Judges what a user enters into a box and whether the text of a number box is wrong. admit()
 * prepares the entry and asks allow(), which checks the length, turns and judges each character,
 * and then lets fits judge the whole text. In a number box admit() may let in what allow()
 * refused; isWrong() later puts the whole text through the same allow(), so such an entry shows up
 * there.
 */
#include "platform/forms/entryrules.h"

#include <algorithm>

#include "platform/text/codepage.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

bool isDecimalSign(QChar c) { return u".,'\u2019\u2018\u00b4`\u2032"_qs.contains(c); }

namespace {

// As it is copied from a mail or a table.
QString bareNumber(QStringView text) {
    const auto isAround = [](QChar c) { return c.isSpace() || c.category() == QChar::Symbol_Currency; };
    while (!text.isEmpty() && isAround(text.front())) text = text.sliced(1);
    while (!text.isEmpty() && isAround(text.back())) text.chop(1);
    return text.toString();
}

}  // namespace

EntryRules EntryRules::digits(int most) {
    return {.limit = most, .refuse = [](QChar key, const QString&) { return !isDigit(key); }, .number = true};
}

EntryRules EntryRules::decimal(int characters, int decimals, int wholeDigits) {
    const QChar sign = regional().decimalSign;
    return {
        .limit = characters,
        .refuse = [=](QChar key, const QString&) { return !isDigit(key) && (key != sign || decimals == 0); },
        .turn = [=](QChar key) { return isDecimalSign(key) ? sign : key; },
        .fits =
            [=](const QString& text) {
                const QStringList parts = text.split(sign);
                // A text without a sign has one part, and value(1) is then empty, so whole numbers
                // pass. With two decimals, 12 and 345 around the sign fail, since 3 > 2.
                return parts.size() <= 2 && parts.value(1).size() <= decimals &&
                       (wholeDigits == 0 || parts[0].size() <= wholeDigits);
            },
        .number = true,
    };
}

EntryRules EntryRules::percentage(int characters) {
    EntryRules rules = decimal(characters, 2);
    // The old check is copied before the new one replaces it. A text that gives no number counts
    // as 0 here.
    rules.fits = [isNumber = rules.fits](const QString& text) {
        return isNumber(text) && regionalNumber(text).value_or(0) <= 100;
    };
    return rules;
}

bool EntryRules::admit(const QString& head, QString& entered, const QString& tail) const {
    entered = composed(entered);
    if (entered.isEmpty()) return true;
    if (!number) return allow(head, entered, tail);
    // Measured before the blanks go, so a pasted " 5 " still counts as pasted.
    const bool pasted = entered.size() > 1;
    if (pasted) entered = bareNumber(entered);
    if (entered.isEmpty()) return false;
    // Also in a number that is wrong now: corrected elsewhere, it counts.
    if (turn) std::ranges::transform(entered, entered.begin(), turn);
    // Tried on a copy, because allow() may turn or cut its argument even when it refuses.
    if (QString allowed = entered; allow(head, allowed, tail)) {
        entered = allowed;
        return true;
    }
    if (pasted) return true;
    const QChar key = entered[0];
    // A key that bounced gives the same sign twice.
    if (isDecimalSign(key) && !head.isEmpty() && isDecimalSign(head.back())) return false;
    QString comma = ",";
    // 6 50 and 6m50 are no 650.
    if (key.isSpace() || key.isLetter()) return !head.isEmpty() && allow(head, comma, tail);
    return key.isNumber() || key.isPunct() || key.isSymbol();
}

bool EntryRules::isWrong(const QString& text) const {
    if (!number || text.isEmpty()) return false;
    // A comma that is left alone is no 0, also behind the 0 that a price gets before it.
    const auto counts = [](QChar c) { return c.isLetterOrNumber() && c != u'0'; };
    // "0," is left over, but "5," is not, as its 5 counts.
    const bool leftOver = !text.back().isLetterOrNumber() && std::ranges::none_of(text, counts);
    QString whole = text;
    return leftOver || !allow({}, whole, {});
}

bool EntryRules::allow(const QString& head, QString& entered, const QString& tail) const {
    if (limit > 0) {
        const int most = entered.size() > 1 ? std::max(limit, pasteLimit) : limit;
        // With limit 5, three characters before and one behind, room is 1. It is negative when the
        // box already shows more than the limit.
        const qsizetype room = most - head.size() - tail.size();
        if (room <= 0 || (entered.size() > room && (number || refuse || fits))) return false;
        entered.truncate(room);
    }
    for (qsizetype i = 0; i < entered.size(); ++i) {
        if (turn) entered[i] = turn(entered[i]);
        // The character is judged against the text that already holds those accepted before it.
        if (refuse && refuse(entered[i], head + entered.left(i) + tail)) return false;
    }
    return !fits || fits(head + entered + tail);
}
