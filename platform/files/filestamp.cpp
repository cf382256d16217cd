#include "platform/files/filestamp.h"

#include <fcntl.h>

#include <cerrno>
#include <csignal>

#include "platform/files/descriptor.h"

bool isBeingWritten(const QString& path) {
    const Descriptor file(path, openFile(path, O_RDONLY | O_NONBLOCK));
    if (file.number < 0) return false;
    // A lease on reading is refused while somebody writes. Who opens the file before we give it back waits
    // for that, and we get a signal: the usual one would end the program, this one does nothing.
    fcntl(file.number, F_SETSIG, SIGURG);
    if (fcntl(file.number, F_SETLEASE, F_RDLCK) != 0) return errno == EAGAIN;
    fcntl(file.number, F_SETLEASE, F_UNLCK);
    return false;
}
