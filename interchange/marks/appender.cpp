/*
 * Gathers the bytes and row ids of tickets in memory and stores them in groups, so that files and
 * marks agree after a failure. The constructor takes the lock and cuts what an earlier run left;
 * write() and mark() only collect. commit() notes the bytes in the shop, appends them to the
 * files, and then marks the rows and drops the notes in one transaction.
 */
#include "interchange/marks/appender.h"

#include <fcntl.h>
#include <sys/file.h>

#include <QDeadlineTimer>
#include <QFileInfo>
#include <cerrno>
#include <utility>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "interchange/marks/unmarked.h"
#include "platform/files/descriptor.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/codepage.h"

namespace {

// Each group costs several waits for the disk.
constexpr qsizetype groupBytes = 2 * 1024 * 1024;

// One for all shops of a folder, since they may share a file.
QString lockPath() { return besideProgram("append.lck"); }

void append(const QString& path, const QByteArray& bytes) {
    const Descriptor file(path, openFile(behindLinks(path), O_WRONLY | O_APPEND | O_CREAT));
    if (file.number < 0) file.fail();
    const bool isNew = file.size() == 0;
    file.write(bytes);
    // The bytes must be on the disk before the rows are marked, or a power failure could leave
    // marked tickets that are in no file.
    file.sync();
    if (isNew) syncFolderOf(path);
    if (file.isDeleted()) throw FileError(path, "was deleted while it was written");
}

}  // namespace

TicketAppender::TicketAppender(const Database& shop, const QString& note)
    : shop(shop), note(note), lock(lockPath(), openFile(lockPath(), O_RDWR | O_CREAT)) {
    if (lock.number < 0) lock.fail();
    for (const QDeadlineTimer end(EsperaBaseDatos); flock(lock.number, LOCK_EX | LOCK_NB) != 0;
         HacerEventos()) {
        if (errno != EWOULDBLOCK) lock.fail();
        if (end.hasExpired()) throw FileError(lock.path, "another export is running");
    }
    for (const QString& path : cutUnmarked(shop))
        EscribirLog(
            path +
            " ha cambiado tras una exportación interrumpida: sus últimos tiques pueden llegar dos veces");
}

void TicketAppender::write(const QString& path, QByteArrayView bytes) {
    // Empty bytes make an entry too, and that is what lets commit() create an empty file.
    group[path].append(bytes);
    groupSize += bytes.size();
}

void TicketAppender::writeLine(const QString& path, QStringView text) {
    write(path, toAnsi(text).append("\r\n"));
}

// The size is tested only between tickets, so no group holds half of one; a group may exceed the 2
// MiB.
void TicketAppender::endTicket() {
    if (groupSize >= groupBytes) commit();
}

void TicketAppender::commit() {
    // An outer transaction could still roll back the notes and marks after the files have been
    // written.
    if (anyTransactionOpen()) throw std::logic_error("tickets can't be appended inside a transaction");
    // Taken out first: after a failure this object is empty, and the group's rows stay pending.
    ExportedRows written = std::exchange(rows, {});
    QMap<QString, QByteArray> files;  // two spellings may be one file
    for (auto part = group.cbegin(); part != group.cend(); ++part)
        files[QFileInfo(resolvePath(part.key())).absoluteFilePath()].append(part.value());
    group.clear();
    groupSize = 0;
    if (files.isEmpty()) return written.mark(shop, note);

    // Remains of a failed cut must go before the files grow again, since forgetUnmarked() deletes
    // all notes of a path.
    cutUnmarked(shop);
    noteUnmarked(shop, files);
    try {
        for (auto file = files.cbegin(); file != files.cend(); ++file) append(file.key(), file.value());
        Transaction transaction(shop);
        written.mark(shop, note);
        forgetUnmarked(shop, files.keys());
        transaction.commit();
    } catch (const std::exception&) {
        try {
            cutUnmarked(shop);
        } catch (const std::exception& error) {
            // Only logged, so that the first exception is the one that reaches the caller.
            EscribirLog("Queda por recortar lo exportado sin marca: " + QString::fromUtf8(error.what()));
        }
        throw;
    }
}
