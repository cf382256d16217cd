#include "interchange/marks/exportedrows.h"

#include <algorithm>

void ExportedRows::mark(const Database& shop) {
    if (isEmpty()) return;
    Transaction transaction(shop);
    for (auto& [mark, ids] : rows) {
        const QString sql = u"update %1 set %2=? where rowid between ? and ?"_qs.arg(quotedName(mark.table),
                                                                                     quotedName(mark.column));
        // Tickets lie one behind the other: one statement for each unbroken run of them.
        std::ranges::sort(ids);
        for (auto first = ids.begin(); first != ids.end();) {
            auto last = std::adjacent_find(first, ids.end(), [](qint64 a, qint64 b) { return b > a + 1; });
            if (last == ids.end()) --last;
            shop.execute(sql, {mark.value, *first, *last});
            first = last + 1;
        }
    }
    transaction.commit();
    rows.clear();
}

void ExportedRows::moveTo(ExportedRows& other, const QStringList& tables) {
    for (auto& [mark, ids] : rows) {
        if (!tables.contains(mark.table)) continue;
        std::ranges::copy(ids, std::back_inserter(other.rows[mark]));
        ids.clear();
    }
}
