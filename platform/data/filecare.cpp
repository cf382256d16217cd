/*
 * Swaps whole database files so that other programs see either the old file or the finished new
 * one. New content is made in a TemporaryFile beside the target, brought to the disk and then
 * renamed over it. copyDatabase() and buildDatabase() hand their result to replaceDatabase(),
 * while compactDatabase() holds the claim itself and calls rename(). Before an exclusive FileClaim
 * is taken, the file must be closed in this process and its journal settled, because settling
 * opens the file and a Connection has a claim of its own.
 */
#include "platform/data/filecare.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QDeadlineTimer>
#include <QFile>
#include <QFileInfo>
#include <QScopeGuard>
#include <cerrno>
#include <cstdio>

#include "platform/data/connection.h"
#include "platform/data/database.h"
#include "platform/doors/doors.h"
#include "platform/files/descriptor.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"

namespace {

// Removed when it goes out of scope, unless it was renamed meanwhile.
struct TemporaryFile {
    QString path;
    // An earlier run that crashed may have left files of this name.
    explicit TemporaryFile(const QString& target) : path(target + u".new") { remove(); }
    ~TemporaryFile() { remove(); }
    // Until it has its final mode, nobody else may read it.
    void makePrivate() const {
        // SQLite later opens this empty file and writes into it, so the private mode holds from
        // the first byte.
        QFile(path).open(QIODevice::WriteOnly, QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    }
    void remove() const {
        QFile::remove(path);
        QFile::remove(path + u"-journal");
        // Opening shop.mdb.new puts the lock on shop.mdb.new.ldb, since only a name that ends in
        // .mdb loses its ending.
        QFile::remove(path + u".ldb");
    }
};

std::optional<struct stat> statusOf(const QString& path) {
    struct stat status;
    if (stat(QFile::encodeName(path).constData(), &status) != 0) return {};
    return status;
}

// Only root may give a file away; others keep at least its group where they can.
void carryOver(const QString& model, const QString& path, mode_t added = 0) {
    const auto status = statusOf(model);
    // Without a model, as when no file has the target name yet, the file keeps the mode that it
    // has.
    if (!status) return;
    const QByteArray name = QFile::encodeName(path);
    if (chown(name.constData(), status->st_uid, status->st_gid) != 0)
        std::ignore = chown(name.constData(), uid_t(-1), status->st_gid);
    chmod(name.constData(), (status->st_mode & ACCESSPERMS) | added);
}

// What is replaced is the file that a link leads to, never the link.
QString targetOf(const QString& path) {
    const QString target = linkedFile(resolvePath(path));
    if (QFileInfo(target).isSymLink())
        throw DatabaseError(DatabaseError::NotFound, target + u" leads nowhere");
    return target;
}

bool onOtherDisk(const QString& file, const QString& target) {
    const auto one = statusOf(QFileInfo(file).absolutePath()),
               other = statusOf(QFileInfo(target).absolutePath());
    return one && other && one->st_dev != other->st_dev;
}

bool syncToDisk(const QString& path, int flags) {
    const int descriptor = openFile(path, flags);
    if (descriptor < 0) return false;
    const bool done = fsync(descriptor) == 0 || errno == EINVAL;  // some network disks know no such thing
    close(descriptor);
    return done;
}

// What takes the place of the old file must be on the disk first.
void rename(const QString& from, const QString& to) {
    if (!syncToDisk(from, O_RDWR))
        throw DatabaseError(DatabaseError::DiskFull, from + u" does not get to the disk");
    // Done before the renaming, so that nobody meets the new file under its final name with its
    // temporary mode.
    carryOver(to, from);
    if (std::rename(QFile::encodeName(from).constData(), QFile::encodeName(to).constData()) != 0)
        throw DatabaseError(DatabaseError::ReadOnly, to + u" cannot be replaced");
    // This brings the new name itself to the disk. The result isn't tested, for the replacement
    // has already happened.
    syncToDisk(folderOf(to), O_RDONLY | O_DIRECTORY);
}

// Rolls back what a crash left in the journal. What it can't roll back is put aside.
void settleJournal(const QString& path) {
    try {
        Database::open(path);
        QFile::remove(path + u"-journal");
    } catch (const DatabaseError& error) {
        // The journal may belong to a write that is going on elsewhere, so it must stay.
        if (error.number == DatabaseError::InUse) throw;
        putJournalAside(path);
    }
}

QString freeName(const QString& start, const QString& end = {}) {
    // With "shop" and ".mdb" it gives shop-1.mdb, or shop-2.mdb when that one exists.
    for (int number = 1;; ++number)
        if (const QString name = start + u'-' + QString::number(number) + end; !QFileInfo::exists(name))
            return name;
}

// Gives the file a second name, under which it stays when another takes the first.
QString keep(const QString& path) {
    const qsizetype end = path.endsWith(u".mdb", Qt::CaseInsensitive) ? path.size() - 4 : path.size();
    const QString kept = freeName(path.first(end), path.sliced(end));
    if (!addName(path, kept)) copyFile(path, kept);  // not every disk knows second names
    return kept;
}

// Both are in milliseconds: 25 s of waiting with 10 ms between tries makes at most some 2500
// tries.
constexpr int copyWait = 25000;
constexpr int betweenTries = 10;

// Another program may hold the file for a while, to compact it or to write much.
Database openPatiently(const QString& path, const QDeadlineTimer& end) {
    while (true) {
        try {
            return Database::open(path);
        } catch (const DatabaseError& error) {
            if (error.number != DatabaseError::InUse || end.hasExpired()) throw;
        }
        sqlite3_sleep(betweenTries);
    }
}

}  // namespace

void copyDatabase(const QString& from, const QString& to) {
    const QString target = targetOf(to);
    // One deadline covers both the opening and the copying.
    const QDeadlineTimer end(copyWait);
    const Database source = openPatiently(from, end);
    const TemporaryFile copy(target);
    copy.makePrivate();
    sqlite3* handle = nullptr;
    int code = sqlite3_open(copy.path.toUtf8().constData(), &handle);
    if (code == SQLITE_OK) {
        const auto connection = Connection::of(source.path());
        sqlite3_backup* backup = sqlite3_backup_init(handle, "main", connection->handle, "main");
        // -1 asks for all remaining pages in one step, so the copy shows a single state of the
        // source.
        code = backup ? sqlite3_backup_step(backup, -1) : sqlite3_errcode(handle);
        while ((code == SQLITE_BUSY || code == SQLITE_LOCKED) && !end.hasExpired()) {
            sqlite3_sleep(betweenTries);
            code = sqlite3_backup_step(backup, -1);
        }
        sqlite3_backup_finish(backup);
    }
    sqlite3_close(handle);
    if (code == SQLITE_FULL) throw DatabaseError(DatabaseError::DiskFull, target + u": the disk is full");
    if (code == SQLITE_BUSY)
        throw DatabaseError(DatabaseError::InUse, from + u" is in use by another program");
    if (code != SQLITE_DONE) throw DatabaseError(DatabaseError::ReadOnly, target + u" cannot be written");
    // A source of mode 0440 gives a copy of 0640, because rename() must open it for writing. A
    // target that exists passes on its own mode later, in rename().
    carryOver(source.path(), copy.path, S_IRUSR | S_IWUSR);
    replaceDatabase(copy.path, target);
}

void buildDatabase(const QString& path, const std::function<void(Database&)>& build) {
    const QString target = targetOf(path);
    const TemporaryFile made(target);
    {
        // The block closes the file before it is renamed, so build must not keep a copy of the
        // Database. If build throws, the target is untouched.
        Database database = Database::create(made.path);
        build(database);
    }
    replaceDatabase(made.path, target);
}

void compactDatabase(const QString& path) {
    const QString target = targetOf(path);
    Connection::refuseWhenOpenHere(target);
    Database::open(target);  // rolls back what a crash left in the journal
    const TemporaryFile small(target);
    const FileClaim claim(target, true);
    // VACUUM INTO accepts a file that exists only when it is empty, as this one is.
    small.makePrivate();
    sqlite3* handle = nullptr;
    int code = sqlite3_open_v2(target.toUtf8().constData(), &handle, SQLITE_OPEN_READWRITE, nullptr);
    QString message;
    if (code == SQLITE_OK) {
        // VACUUM INTO writes the indexes too, and they must follow the NOCASE order of
        // installFunctions(), not the built-in one.
        installFunctions(handle);
        const QString sql =
            u"VACUUM INTO '%1'"_qs.arg(QString(small.path).replace(u'\'', QLatin1String("''")));
        code = sqlite3_exec(handle, sql.toUtf8().constData(), nullptr, nullptr, nullptr);
        message = QString::fromUtf8(sqlite3_errmsg(handle));
    }
    sqlite3_close(handle);
    if (code == SQLITE_BUSY)
        throw DatabaseError(DatabaseError::InUse, target + u" is in use by another program");
    if (code != SQLITE_OK) throw DatabaseError(DatabaseError::DiskFull, target + u": " + message);
    // replaceDatabase() would ask for a second exclusive claim and be refused because of the one
    // held here.
    rename(small.path, target);
}

void replaceDatabase(const QString& newFile, const QString& path, Former former) {
    const QString target = targetOf(path), source = resolvePath(newFile);
    // A rename can't cross file systems. The copy lies in the target's folder, so the inner call
    // takes the direct way, and the source is deleted only after that has succeeded.
    if (onOtherDisk(source, target)) {
        const TemporaryFile near(target);
        copyDatabase(source, near.path);
        replaceDatabase(near.path, target, former);
        return deleteDatabase(source);
    }
    if (QFileInfo::exists(source + u"-journal")) Database::open(source);  // it would stay behind
    Connection::refuseWhenOpenHere(target);
    settleJournal(target);
    const FileClaim claim(target, true);
    const QString kept = former == Former::Stays && QFileInfo::exists(target) ? keep(target) : QString();
    // When rename() fails, the old file still has its own name, and the extra one is taken away
    // again.
    auto drop = qScopeGuard([&] {
        if (!kept.isEmpty()) QFile::remove(kept);
    });
    rename(source, target);
    drop.dismiss();
    if (!kept.isEmpty()) writeLog(u"%1: the file that was replaced stays as %2"_qs.arg(target, kept));
}

void putJournalAside(const QString& path) {
    const QString journal = path + u"-journal";
    if (!QFileInfo::exists(journal)) return;
    // SQLite looks for shop.mdb-journal but not for shop.mdb-journal-1.
    const QString aside = freeName(journal);
    if (!QFile::rename(journal, aside))
        throw DatabaseError(DatabaseError::ReadOnly,
                            journal + u" would ruin a new file and cannot be renamed");
    writeLog(u"%1 belongs to a file that is gone; it stays as %2"_qs.arg(journal, aside));
}

void deleteDatabase(const QString& path) {
    const QString target = resolvePath(path);
    if (!QFileInfo::exists(target)) return;
    Connection::refuseWhenOpenHere(target);
    settleJournal(target);
    const FileClaim claim(target, true);
    if (!QFile::remove(target)) throw DatabaseError(DatabaseError::ReadOnly, target + u" cannot be deleted");
}

QString databaseFault(const QString& path) {
    try {
        // The 1 ends the check at the first fault. A file that is in use also gives a text here,
        // that of the error.
        const QString answer = Database::open(path, true).value("PRAGMA quick_check(1)").text();
        return answer == u"ok" ? QString() : answer;
    } catch (const DatabaseError& error) {
        return error.description;
    }
}
