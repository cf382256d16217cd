#include "app/start/instancia.h"

#include <fcntl.h>
#include <unistd.h>

#include <QFile>

#include "automation/shops/ordeninicio.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "platform/files/descriptor.h"
#include "platform/files/paths.h"

namespace {

// Every running program holds a shared lock on the file; the system takes it back however the process ends.
// An exclusive one is to be had only when there is no other.
bool isFirstInstance() {
    const QString path = besideProgram("tesselqn.lock");
    static int descriptor = -1;
    if (descriptor >= 0) close(descriptor);  // this process itself doesn't count
    descriptor = openFile(path, O_RDWR | O_CREAT);
    if (descriptor < 0) return true;
    struct flock lock = {};
    lock.l_whence = SEEK_SET;
    lock.l_type = F_WRLCK;
    const bool first = fcntl(descriptor, F_OFD_SETLK, &lock) == 0;
    lock.l_type = F_RDLCK;
    fcntl(descriptor, F_OFD_SETLK, &lock);
    return first;
}

}  // namespace

void ComprobarInstanciaPrevia() {
    if (isFirstInstance()) return;
    const QString pass = besideProgram("reinit.slave");
    if (isPlainFile(pass)) {
        QFile::remove(resolvePath(pass));
        return;
    }
    EscribirLog("Detectada Instancia Previa...");
    DescartarOrdenInicio();
    TerminarProceso(1);
}
