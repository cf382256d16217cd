#include "platform/files/filestamp.h"

#include <fcntl.h>
#include <linux/magic.h>
#include <sys/vfs.h>

#include <cerrno>
#include <csignal>

#include "platform/files/descriptor.h"

namespace {

// These disks refuse a lease whenever their server hasn't lent the file to this machine, writer or not.
bool liesOnServer(const Descriptor& file) {
    struct statfs disk;
    if (fstatfs(file.number, &disk) != 0) return true;
    const auto kind = quint32(disk.f_type);
    return kind == NFS_SUPER_MAGIC || kind == CIFS_SUPER_MAGIC || kind == SMB2_SUPER_MAGIC;
}

}  // namespace

bool isBeingWritten(const QString& path) {
    const Descriptor file(path, openFile(path, O_RDONLY | O_NONBLOCK));
    // It may be lent to a client of this machine's file server, which is asked for it now.
    if (file.number < 0) return errno == EWOULDBLOCK;
    // A lease on reading is refused while somebody writes. Who opens the file before we give it back waits
    // for that, and we get a signal: the usual one would end the program, this one does nothing.
    fcntl(file.number, F_SETSIG, SIGURG);
    if (fcntl(file.number, F_SETLEASE, F_RDLCK) != 0) return errno == EAGAIN && !liesOnServer(file);
    fcntl(file.number, F_SETLEASE, F_UNLCK);
    return false;
}
