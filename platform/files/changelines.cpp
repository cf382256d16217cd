#include "platform/files/changelines.h"

#include <fcntl.h>
#include <sys/file.h>

#include "platform/files/descriptor.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

void changeTextLines(const QString& path, const std::function<void(QStringList&)>& change) {
    // The lock is on the folder, because each change replaces the file. It lasts until it is closed.
    const QString folder = resolvePath(folderOf(path));
    const Descriptor lock(folder, openFile(folder, O_RDONLY | O_DIRECTORY));
    if (lock.number >= 0) flock(lock.number, LOCK_EX);
    QStringList lines;
    if (isPlainFile(path)) lines = readTextLines(path);
    const QStringList before = lines;
    change(lines);
    if (lines.isEmpty())
        removeFile(path);
    else if (lines != before)
        replaceTextLines(path, lines);
}
