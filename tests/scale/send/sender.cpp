#include <QCoreApplication>

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "scale/send/enviar.h"

// A program that does nothing but one send, for tests that end it in the middle: sender FOLDER all|changes
int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    const QString folder = application.arguments().value(1);
    setProgramFolder(folder);
    Rutas.RutaTrabajo = folder;
    Rutas.RutaBaseDatos = folder + "/dbasevekta.mdb";
    Parametros.IpVektaQN = "127.0.0.1";
    Estado.VersionBalanza = "3.7";
    CargarTextosIdioma();
    EnviarDatosBalanza(application.arguments().value(2) == "changes", 0, EnvioTodo);
    return Estado.ErrorComunicacion;
}
