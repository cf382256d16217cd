// cargador FOLDER WINDOW [DAY]: loads FrmRemoto, FrmEtikor or FrmMarvex in a program folder, for tests that
// need a process of their own. DAY is the day of the Marvex export. Ends when the window is unloaded.
#include <cstdio>

#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/application.h"
#include "unreferenced/marvex/marvex.h"
#include "unreferenced/socket/frmetikor.h"
#include "unreferenced/socket/frmremoto.h"
#include "unreferenced/windows/frmmarvex.h"

namespace {

template <class Server>
int serve() {
    const Server server;
    return Application::exec();
}

int exportDay() {
    FrmMarvex& window = form<FrmMarvex>();
    QObject::connect(&window, &QObject::destroyed, Application::quit);
    window.show();
    return Application::exec();
}

int load(const QString& folder, const QString& window) {
    setProgramFolder(folder);
    Rutas = {folder, folder + "/dbasevekta.mdb", folder + "/tesselqn.ini"};
    doors().log = EscribirLog;
    LeerParametros();
    Estado.SistemaLibre = true;
    if (window == u"FrmRemoto") return serve<FrmRemoto>();
    if (window == u"FrmEtikor") return serve<FrmEtikor>();
    if (window == u"FrmMarvex") return exportDay();
    throw std::invalid_argument("no such window");
}

}  // namespace

int main(int argc, char** argv) try {
    const Application application(argc, argv);
    const QStringList arguments = Application::arguments();
    if (arguments.size() < 3) throw std::invalid_argument("usage: cargador FOLDER WINDOW [DAY]");
    FechaMarvex = arguments.value(3);
    return load(arguments[1], arguments[2]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "cargador: %s\n", error.what());
    return 1;
}
