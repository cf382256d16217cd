/*
 * Collects bytes in a buffer, stores them in a new file in the target's folder and puts that file
 * in the target's place with one rename. The new file has no name where the disk allows it, else a
 * hidden one that the destructor removes. place() does the last steps in a fixed order: store,
 * sync, name, rename; commit() then syncs the folder as well.
 */
#include "platform/files/filewriter.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFileInfo>
#include <QRandomGenerator>
#include <cerrno>
#include <cstdio>

#include "platform/files/descriptor.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/codepage.h"

namespace {

constexpr qsizetype bufferSize = 256 * 1024;

// Hidden and without the file's extension: a program that watches the folder must not take it.
QByteArray nameBeside(const QString& target) {
    // In the target's own folder, because a rename can't lead from one disk to another.
    return QFile::encodeName(QFileInfo(target).path()) + "/.part-" +
           QByteArray::number(QRandomGenerator::system()->generate64(), 36);
}

// Neither can be set on every kind of disk, and the content counts for more.
void inherit(int descriptor, const struct stat& earlier, bool ownerOnly) {
    // The owner comes before the mode: the file was made with 0600, so it isn't opened to others
    // while it still has the wrong group. If the owner can't be given, -1 leaves it and sets the
    // group alone.
    if (fchown(descriptor, earlier.st_uid, earlier.st_gid) != 0)
        std::ignore = fchown(descriptor, uid_t(-1), earlier.st_gid);
    if (!ownerOnly) fchmod(descriptor, earlier.st_mode & 0777);
}

}  // namespace

QString behindLinks(const QString& path) {
    constexpr int mostLinks = 40;
    const QString given = resolvePath(path);
    QString target = given;
    // The limit ends a ring of links. Each step is checked, not just the last, so a chain can't
    // pass through one of the program's files either.
    for (int i = 0; i < mostLinks && QFileInfo(target).isSymLink(); ++i) {
        const QFileInfo link(target);  // its "../" goes up from where the folder really is
        target = QFileInfo(link.dir().canonicalPath(), link.fileName()).symLinkTarget();
        if (isOwnFile(target) && !isOwnFile(given))
            throw FileError(given, "is a link to a file of the program");
    }
    return target;
}

// The order of the members matters: openBeside() reads `target` and `beside` and sets `named`, so
// `file` must be declared after them.
FileWriter::FileWriter(const QString& path, bool ownerOnly)
    : target(behindLinks(path)), beside(nameBeside(target)), file(resolvePath(path), openBeside(ownerOnly)) {}

FileWriter::~FileWriter() {
    if (named) unlink(beside.constData());
}

int FileWriter::openBeside(bool ownerOnly) {
    const QByteArray name = QFile::encodeName(target), folder = QFile::encodeName(QFileInfo(target).path());
    struct stat earlier;
    // lstat() looks at the name itself: a link that is still there after behindLinks() counts as
    // no plain file.
    const bool exists = lstat(name.constData(), &earlier) == 0;
    if (name.isEmpty() || (exists && !S_ISREG(earlier.st_mode))) throw FileError(target, "is no plain file");
    // The rename needs rights on the folder only and would replace a read-only file without
    // complaint.
    if (exists && access(name.constData(), W_OK) != 0) throw FileError(target, "is read-only");

    // A file without a name goes with the process, however that ends; not every disk has them.
    const mode_t mode = ownerOnly || exists ? 0600 : 0666;
    int descriptor = open(folder.constData(), O_WRONLY | O_TMPFILE | O_CLOEXEC, mode);
    if (descriptor < 0) {
        descriptor = open(beside.constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
        if (descriptor < 0) throw FileError(target, qt_error_string(errno));
        named = true;
    }
    if (exists) inherit(descriptor, earlier, ownerOnly);
    return descriptor;
}

void FileWriter::store(QByteArrayView bytes) {
    if (closed) throw FileError(file.path, "can no longer be written");
    // Stays true if the write throws. Then each later store() fails, and place() can't put a file
    // with a gap over the earlier one.
    closed = true;
    file.write(bytes);
    closed = false;
}

void FileWriter::write(QByteArrayView bytes) {
    // With 200 KiB waiting, a piece of 100 KiB doesn't fit: the 200 are stored and the 100 wait. A
    // piece of 300 KiB is stored directly, after what waited, so the order holds.
    if (buffer.size() + bytes.size() > bufferSize) {
        store(buffer);
        buffer.resize(0);
    }
    if (bytes.size() > bufferSize) return store(bytes);
    buffer.append(bytes);
}

void FileWriter::writeText(QStringView text) { write(toAnsi(text)); }

void FileWriter::writeLine(QStringView text) {
    writeText(text);
    write("\r\n");
}

void FileWriter::flush() {
    store(buffer);
    buffer.resize(0);
}

void FileWriter::commit() {
    place();
    syncFolderOf(target);
}

void FileWriter::place() {
    store(buffer);
    closed = true;
    // Before the rename, or a power cut could leave the target's name on content that never
    // reached the disk.
    file.sync();
    const QByteArray self = "/proc/self/fd/" + QByteArray::number(file.number);
    // linkat() can't replace an existing file, so a nameless one first gets the name `beside`.
    // From then on the destructor has something to remove if the rename fails.
    if (!named && linkat(AT_FDCWD, self.constData(), AT_FDCWD, beside.constData(), AT_SYMLINK_FOLLOW) != 0)
        file.fail();
    named = true;
    const QByteArray name = QFile::encodeName(target);
    if (std::rename(beside.constData(), name.constData()) != 0) file.fail();
    named = false;
}

void copyFile(const QString& from, const QString& to) {
    const QString path = resolvePath(from);
    const Descriptor source(path, openFile(path, O_RDONLY));
    if (source.number < 0) source.fail();
    FileWriter copy(to);
    // The size is read once: what is added to the source during the copy is left out. If reading
    // fails, `copy` is dropped without commit() and the target stays as it was.
    for (qint64 at = 0, size = source.size(); at < size; at += bufferSize)
        copy.write(source.read(at, bufferSize));
    copy.commit();
}

bool addName(const QString& path, const QString& secondPath) {
    if (link(QFile::encodeName(path).constData(), QFile::encodeName(secondPath).constData()) != 0)
        return false;
    syncFolderOf(secondPath);
    return true;
}
