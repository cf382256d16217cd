#include "app/start/instancia.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFileInfo>

#include "automation/commands/resultado.h"
#include "automation/jobs/trabajo.h"
#include "automation/shops/eleccion.h"
#include "automation/shops/ordeninicio.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/descriptor.h"
#include "platform/files/paths.h"

namespace {

QString lockFile() { return besideProgram("tesselqn.lock"); }

// Every running program holds a shared lock on the file; the system takes it back however the process ends.
// An exclusive one is to be had only when there is no other. The file's time tells when that run began.
bool isFirstInstance() {
    static int descriptor = -1;
    if (descriptor >= 0) close(descriptor);  // this process itself doesn't count
    descriptor = openFile(lockFile(), O_RDWR | O_CREAT);
    if (descriptor < 0) return true;
    struct flock lock = {};
    lock.l_whence = SEEK_SET;
    lock.l_type = F_WRLCK;
    const bool first = fcntl(descriptor, F_OFD_SETLK, &lock) == 0;
    if (first) futimens(descriptor, nullptr);
    lock.l_type = F_RDLCK;
    fcntl(descriptor, F_OFD_SETLK, &lock);
    return first;
}

// Whatever ends this run early, no earlier result may be taken for its own.
void removeResults(const QDateTime& before = {}) {
    const auto shop = TiendaPedida();
    if (shop || !Estado.LineaComandos.isEmpty()) BorrarMarcasTrabajo(shop, before);
}

}  // namespace

void ComprobarInstanciaPrevia() {
    if (isFirstInstance()) return removeResults();
    const QString pass = besideProgram("reinit.slave");
    if (isPlainFile(pass)) {
        QFile::remove(resolvePath(pass));
        return removeResults();
    }
    // Somebody may still wait for what the run at work has left. If the clock was set back meanwhile, nothing
    // tells which results are its own.
    const QDateTime began = QFileInfo(lockFile()).lastModified();
    if (began <= QDateTime::currentDateTime()) removeResults(began);
    EscribirLog("Detectada Instancia Previa...");
    DejarComandoSinHacer();
    DescartarOrdenInicio();
    TerminarProceso(1);
}
