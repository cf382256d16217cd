/*
 * Wraps the system calls on an open file. Reading and writing go on after an interruption or a
 * partial transfer, and real failures end in fail(), which throws the reason found in errno.
 */
#include "platform/files/descriptor.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFileInfo>
#include <cerrno>

#include "platform/files/textfile.h"

namespace {

struct stat statusOf(const Descriptor& file) {
    struct stat status;
    if (fstat(file.number, &status) != 0) file.fail();
    return status;
}

}  // namespace

Descriptor::~Descriptor() {
    if (number >= 0) close(number);
}

QByteArray Descriptor::read(qint64 from, qint64 count) const {
    QByteArray bytes(count, Qt::Uninitialized);
    qint64 done = 0;
    // One call may give less than was asked, so only 0 means the end. Of 100 bytes wanted from 950
    // in a file of 1000, the first call can give 50, the next gives 0, and 50 are returned.
    while (done < count) {
        const ssize_t got = pread(number, bytes.data() + done, size_t(count - done), from + done);
        if (got == 0) break;
        if (got < 0 && errno != EINTR) fail();
        if (got > 0) done += got;
    }
    bytes.truncate(done);
    return bytes;
}

void Descriptor::write(QByteArrayView bytes) const {
    while (!bytes.isEmpty()) {
        const ssize_t written = ::write(number, bytes.data(), size_t(bytes.size()));
        if (written < 0 && errno != EINTR) fail();
        if (written > 0) bytes = bytes.sliced(written);
    }
}

qint64 Descriptor::size() const { return statusOf(*this).st_size; }

bool Descriptor::isDeleted() const { return statusOf(*this).st_nlink == 0; }

void Descriptor::truncate(qint64 size) const {
    if (ftruncate(number, size) != 0) fail();
}

void Descriptor::sync() const {
    if (fsync(number) != 0 && errno != EINVAL) fail();  // some network disks know no such thing
}

void Descriptor::fail() const {
    // Taken first, because building the strings below may change errno.
    const int reason = errno;
    throw FileError(path, qt_error_string(reason));
}

int openFile(const QString& path, int flags) {
    return open(QFile::encodeName(path).constData(), flags | O_CLOEXEC, 0666);
}

void syncFolderOf(const QString& path) {
    // The Descriptor holds the folder but carries the file's path, so an error names the file that
    // was written.
    const Descriptor folder(path, openFile(QFileInfo(path).path(), O_RDONLY | O_DIRECTORY));
    if (folder.number >= 0) folder.sync();  // a drop folder may be closed to reading
}
