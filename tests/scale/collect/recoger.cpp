// Collects into the shop of a program folder, as the program does: for tests that end it in the middle.
// Ends with Estado.ErrorComunicacion.
#include <QCoreApplication>

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "scale/collect/leetickets.h"

int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    Rutas.RutaTrabajo = QString::fromLocal8Bit(argv[1]);
    Rutas.RutaBaseDatos = Rutas.RutaTrabajo + "/dbasevekta.mdb";
    setProgramFolder(Rutas.RutaTrabajo);
    Parametros.IpVektaQN = "127.0.0.1";
    CargarTextosIdioma();
    LeeTickets();
    return Estado.ErrorComunicacion;
}
