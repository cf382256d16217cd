/*
 * Records in the shop what is about to be appended to files, and uses that to take it out again.
 * noteUnmarked() must be committed before the first byte is appended, and forgetUnmarked() belongs
 * in the transaction that marks the rows. cutUnmarked() handles the notes still there: cut()
 * compares the file with the note and removes the bytes only where they match.
 */
#include "interchange/marks/unmarked.h"

#include <fcntl.h>

#include <QFileInfo>
#include <algorithm>

#include "platform/files/filewriter.h"
#include "platform/files/textfile.h"

namespace {

const QString table = "sinmarcar";  // made by the first export that appends
constexpr qint64 contextBytes = 256;
constexpr qint64 blockBytes = 1024 * 1024;

struct Note {
    QString path;
    bool existed;
    qint64 start;
    QByteArray before, bytes;  // how the file ended, and what was to follow
};

// After a power failure a file may have its length and zeros in place of its bytes.
bool isBeginningOf(const QByteArray& bytes, const QByteArray& found) {
    // `found` may be shorter than `bytes`, but not longer. For a noted "ABCD", "AB" and an "A"
    // followed by a zero byte fit, "AX" doesn't.
    return std::equal(found.begin(), found.end(), bytes.begin(),
                      [](char a, char b) { return a == b || a == 0; });
}

// Another shop has appended behind it.
void cutOut(const Descriptor& file, qint64 from, qint64 to) {
    FileWriter rest(file.path);
    // The last block is shortened to end at `from`; otherwise it would carry noted bytes into the
    // new file.
    for (qint64 at = 0; at < from; at += blockBytes) rest.write(file.read(at, qMin(blockBytes, from - at)));
    for (qint64 at = to; at < file.size(); at += blockBytes) rest.write(file.read(at, blockBytes));
    rest.commit();
}

// False: it is no longer the file that was appended to.
bool cut(const Note& note) {
    if (!QFileInfo(note.path).isFile()) return false;
    const qint64 size = QFileInfo(note.path).size(), end = note.start + note.bytes.size();
    // Nothing was appended, or it has been cut already. A file that the append created goes on
    // even when it is empty, to be removed below.
    if (note.existed && size == note.start) return true;
    const Descriptor file(note.path, openFile(note.path, O_RDWR));
    if (file.number < 0) file.fail();
    if (file.read(note.start - note.before.size(), note.before.size()) != note.before ||
        !isBeginningOf(note.bytes, file.read(note.start, note.bytes.size())))
        return false;
    // With a start of 1000 and 300 noted bytes the end is 1300. A file of 1200 bytes is truncated
    // to 1000; one of 1500 keeps its last 200.
    if (size > end) {
        cutOut(file, note.start, end);
        return true;
    }
    file.truncate(note.start);
    file.sync();
    if (!note.existed && !QFileInfo(note.path).isSymLink()) removeFile(note.path);
    return true;
}

QByteArray lastBytes(const QString& path, qint64 size) {
    if (size == 0) return {};
    const Descriptor file(path, openFile(path, O_RDONLY));
    if (file.number < 0) file.fail();
    // A file of 1000 bytes gives 256 from position 744, one of 100 gives them all.
    return file.read(qMax<qint64>(0, size - contextBytes), qMin(size, contextBytes));
}

}  // namespace

void noteUnmarked(const Database& shop, const QMap<QString, QByteArray>& files) {
    Transaction transaction(shop);
    if (!shop.hasTable(table))
        shop.createTable(table, {{"fichero", ColumnType::Memo},
                                 {"existia", ColumnType::Boolean},
                                 {"inicio", ColumnType::BigInteger},
                                 {"antes", ColumnType::Memo},
                                 {"bytes", ColumnType::Memo}});
    for (auto file = files.cbegin(); file != files.cend(); ++file) {
        const QFileInfo info(file.key());
        const qint64 size = info.isFile() ? info.size() : 0;
        // Latin-1 has one character for each byte value, so the bytes pass through the text
        // columns and cutUnmarked() gets them back with toLatin1().
        shop.execute(u"insert into %1 values(?,?,?,?,?)"_qs.arg(table),
                     {file.key(), info.isFile(), size, QString::fromLatin1(lastBytes(file.key(), size)),
                      QString::fromLatin1(file.value())});
    }
    transaction.commit();
}

// Opens no transaction: the caller's must join this deletion to the marks.
void forgetUnmarked(const Database& shop, const QStringList& paths) {
    for (const QString& path : paths) shop.execute(u"delete from %1 where fichero=?"_qs.arg(table), {path});
}

QStringList cutUnmarked(const Database& shop) {
    QStringList changed;
    if (!shop.hasTable(table)) return changed;
    for (Recordset& row : shop.query(u"select * from " + table)) {
        const Note note{row["fichero"].text(), row["existia"].isTrue(), row["inicio"].whole(),
                        row["antes"].text().toLatin1(), row["bytes"].text().toLatin1()};
        if (note.existed && !QFileInfo::exists(QFileInfo(note.path).path())) continue;
        if (!cut(note)) changed.append(note.path);
        // The note also goes when the file has changed, as nothing can be cut from it any more. If
        // cut() throws, this note and those after it stay for the next call.
        row.remove();
    }
    return changed;
}
