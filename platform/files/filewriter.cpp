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
QByteArray nameBeside() {
    return ".part-" + QByteArray::number(QRandomGenerator::system()->generate64(), 36);
}

// Neither can be set on every kind of disk, and the content counts for more.
void inherit(int descriptor, const struct stat& earlier, bool ownerOnly) {
    if (fchown(descriptor, earlier.st_uid, earlier.st_gid) != 0)
        std::ignore = fchown(descriptor, uid_t(-1), earlier.st_gid);
    if (!ownerOnly) fchmod(descriptor, earlier.st_mode & 0777);
}

}  // namespace

FileWriter::FileWriter(const QString& path, bool ownerOnly)
    : destination(path), beside(nameBeside()), file(destination.given, openBeside(ownerOnly)) {}

FileWriter::~FileWriter() {
    if (named) unlinkat(destination.folder.number, beside.constData(), 0);
}

int FileWriter::openBeside(bool ownerOnly) {
    const int folder = destination.folder.number;
    const char* const name = destination.name.constData();
    struct stat earlier;
    const bool exists = fstatat(folder, name, &earlier, AT_SYMLINK_NOFOLLOW) == 0;
    if (destination.name.isEmpty() || (exists && !S_ISREG(earlier.st_mode)))
        throw FileError(destination.target, "is no plain file");
    if (exists && faccessat(folder, name, W_OK, 0) != 0) throw FileError(destination.target, "is read-only");

    // A file without a name goes with the process, however that ends; not every disk has them.
    const mode_t mode = ownerOnly || exists ? 0600 : 0666;
    int descriptor = openat(folder, ".", O_WRONLY | O_TMPFILE | O_CLOEXEC, mode);
    if (descriptor < 0) {
        descriptor = openat(folder, beside.constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
        if (descriptor < 0) throw FileError(destination.target, qt_error_string(errno));
        named = true;
    }
    if (exists) inherit(descriptor, earlier, ownerOnly);
    return descriptor;
}

void FileWriter::store(QByteArrayView bytes) {
    if (closed) throw FileError(file.path, "can no longer be written");
    closed = true;
    file.write(bytes);
    closed = false;
}

void FileWriter::write(QByteArrayView bytes) {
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
    syncFolderOf(destination.target);
}

void FileWriter::place() {
    store(buffer);
    closed = true;
    file.sync();
    const int folder = destination.folder.number;
    const QByteArray self = "/proc/self/fd/" + QByteArray::number(file.number);
    if (!named && linkat(AT_FDCWD, self.constData(), folder, beside.constData(), AT_SYMLINK_FOLLOW) != 0)
        file.fail();
    named = true;
    if (renameat(folder, beside.constData(), folder, destination.name.constData()) != 0) file.fail();
    named = false;
}

void copyFile(const QString& from, const QString& to) {
    const QString path = resolvePath(from);
    const Descriptor source(path, openFile(path, O_RDONLY));
    if (source.number < 0) source.fail();
    FileWriter copy(to);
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
