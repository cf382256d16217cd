/*
 * Writes the marks that say which rows are exported, either as a final value or as a list of
 * template notes behind "NO". ExportedRows::mark() sets or extends them for the collected rows,
 * and markSharedRows() turns a list into the final value once it has the notes asked for.
 */
#include "interchange/marks/exportedrows.h"

#include <QCryptographicHash>
#include <algorithm>

#include "platform/files/paths.h"

// The lower case makes two spellings of a name one note. Each further note adds 9 characters, as
// neighbours share a slash.
QString exportNote(const QString& name) {
    const QByteArray bytes = fileName(name).toLower().toUtf8();
    return u'/' +
           QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Sha256).toHex().left(8)) +
           u'/';
}

void ExportedRows::mark(const Database& shop, const QString& note) {
    if (isEmpty()) return;
    const QString change = note.isEmpty() ? "update %1 set %2=?1 where rowid between ?2 and ?3"
                                          : "update %1 set %2=rtrim(%2,'/')||?1 where rowid between ?2 and ?3"
                                            " and %2<>'SI' and instr(%2,?1)=0";
    Transaction transaction(shop);
    for (auto& [mark, ids] : rows) {
        const QString sql = change.arg(quotedName(mark.table), quotedName(mark.column));
        // Tickets lie one behind the other: one statement for each unbroken run of them.
        std::ranges::sort(ids);
        for (auto first = ids.begin(); first != ids.end();) {
            // Finds the next gap: 4, 5, 6, 9 gives the runs 4 to 6 and 9 to 9. Equal ids don't
            // break a run.
            auto last = std::adjacent_find(first, ids.end(), [](qint64 a, qint64 b) { return b > a + 1; });
            if (last == ids.end()) --last;
            shop.execute(sql, {note.isEmpty() ? mark.value : note, *first, *last});
            first = last + 1;
        }
    }
    transaction.commit();
    // Only after the commit, so a failed update keeps the ids.
    rows.clear();
}

bool hasSharedRows(const Database& shop, const ExportMark& mark, const QString& note) {
    // "0" follows "/" in the character order, so the range holds just the texts that begin with
    // "NO/", not a plain "NO".
    const QString sql = u"select 1 from %1 where %2>='NO/' and %2<'NO0' and instr(%2,?)>0 limit 1"_qs;
    return !note.isEmpty() &&
           !shop.value(sql.arg(quotedName(mark.table), quotedName(mark.column)), {note}).isNull();
}

void markSharedRows(const Database& shop, const ExportMark& mark, const QStringList& notes) {
    QString sql = u"update %1 set %2=? where %2>='NO/' and %2<'NO0'"_qs;
    Values values{mark.value};
    for (const QString& note : notes) {
        sql += " and instr(%2,?)>0";
        values << note;
    }
    shop.execute(sql.arg(quotedName(mark.table), quotedName(mark.column)), values);
}
