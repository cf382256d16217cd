/*
 * Takes a flock on a side file without waiting, and holds it as long as the descriptor in the
 * FileClaim stays open.
 */
#include "platform/data/fileclaim.h"

#include <fcntl.h>
#include <sys/file.h>

#include <QFileInfo>

#include "platform/data/error.h"

namespace {

int openLockFile(const QString& databasePath) {
    QString side = linkedFile(databasePath);
    // shop.mdb gives shop.ldb; a name with another ending just gets .ldb added.
    if (side.endsWith(u".mdb", Qt::CaseInsensitive)) side.chop(4);
    side += u".ldb";
    const int writable = openFile(side, O_RDWR | O_CREAT);
    // flock needs no write access, so a descriptor for reading is enough.
    return writable < 0 ? openFile(side, O_RDONLY) : writable;
}

}  // namespace

QString linkedFile(const QString& path) {
    const QFileInfo file(path);
    return file.isSymLink() && file.exists() ? file.canonicalFilePath() : path;
}

FileClaim::FileClaim(const QString& databasePath, bool exclusive)
    : file(databasePath, openLockFile(databasePath)) {
    if (file.number < 0) return;  // a read-only folder: nobody can replace the file there
    if (flock(file.number, (exclusive ? LOCK_EX : LOCK_SH) | LOCK_NB) != 0)
        throw DatabaseError(DatabaseError::InUse, databasePath + u" is in use by another program");
}
