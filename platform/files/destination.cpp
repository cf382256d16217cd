/*
 * Settles once where a file is to be written: it follows the links, then opens the folder and
 * keeps it open, so that open() works in that same folder even if its path leads elsewhere by
 * then.
 */
#include "platform/files/destination.h"

#include <fcntl.h>

#include <QFile>
#include <QFileInfo>

#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QString behindLinks(QString path) {
    constexpr int mostLinks = 40;
    for (int i = 0; i < mostLinks && QFileInfo(path).isSymLink(); ++i) path = QFileInfo(path).symLinkTarget();
    return path;
}

}  // namespace

Destination::Destination(const QString& path)
    : given(resolvePath(path)),
      target(behindLinks(given)),
      name(QFile::encodeName(fileName(target))),
      folder(target, openFile(QFileInfo(target).path(), O_PATH | O_DIRECTORY)) {
    if (folder.number < 0) folder.fail();
    if (target == given || isOwnFile(given)) return;
    // Asked of the open folder and not of its path, so the check is about the very folder that
    // open() uses.
    const QString realFolder = QFile::symLinkTarget(u"/proc/self/fd/%1"_qs.arg(folder.number));
    if (isOwnFile(realFolder + u'/' + fileName(target)))
        throw FileError(given, "is a link to a file of the program");
}

int Destination::open(int flags) const {
    // O_NOFOLLOW makes this fail if a link has taken the name since the constructor ran.
    return openat(folder.number, name.constData(), flags | O_NOFOLLOW | O_CLOEXEC, 0666);
}
