#include "platform/data/fileclaim.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <QFile>
#include <QFileInfo>

#include "platform/data/error.h"

QString linkedFile(const QString& path) {
    const QFileInfo file(path);
    return file.isSymLink() && file.exists() ? file.canonicalFilePath() : path;
}

FileClaim::FileClaim(const QString& databasePath, bool exclusive) {
    QString side = linkedFile(databasePath);
    if (side.endsWith(u".mdb", Qt::CaseInsensitive)) side.chop(4);
    const QByteArray name = QFile::encodeName(side + u".ldb");
    descriptor = open(name.constData(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    if (descriptor < 0) descriptor = open(name.constData(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return;  // a read-only folder: nobody can replace the file there
    if (flock(descriptor, (exclusive ? LOCK_EX : LOCK_SH) | LOCK_NB) == 0) return;
    close(descriptor);
    descriptor = -1;
    throw DatabaseError(DatabaseError::InUse, databasePath + u" is in use by another program");
}

FileClaim::~FileClaim() {
    if (descriptor >= 0) close(descriptor);
}
