/*
 * Imports the shop's files and, in some of the actions, sends the changes to the scales
 * afterwards. The import always comes before its send, because the send is to carry what the
 * import has changed. importarListaYEnviar has two ways, one of which fetches the files from the
 * shop's folder first, and it may end the program instead of returning.
 */
#include "automation/jobs/importaciones.h"

#include "automation/jobs/servicios.h"
#include "automation/jobs/trabajo.h"
#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/shop/ficheros.h"
#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

void enviarLoImportado() {
    EscribirLog("Se procede a enviar modificaciones...");
    enviarCambios();
    EscribirLog("Terminado envio de modificaciones.");
}

// False: the shop has left no such file.
bool traerDeTienda(const QString& nombre) {
    const QString carpeta = CarpetaTienda() + u'/';
    EscribirLog("Parámetro Importar y Enviar... Se realiza importación Fichero:" + carpeta + nombre);
    if (!isPlainFile(carpeta + nombre)) {
        EscribirLog("No existe:" + carpeta + nombre);
        return false;
    }
    // Waits for the writing program before reading, so that a file still being written isn't
    // copied in part.
    EsperarEscritor(carpeta + nombre);
    const QString destino = besideProgram(nombre);
    replaceFile(destino, readFile(carpeta + nombre));
    EscribirLog("Copiado:" + carpeta + nombre + " a " + destino);
    return true;
}

}  // namespace

void importarLista(Encargo& encargo) {
    EscribirLog("Importación:" + encargo.parametro);
    importarFicheros(encargo);
}

void importarClientes(Encargo& encargo) {
    // clientesx.dat is taken only when it is there and clientes.dat isn't. With neither, the usual
    // name is passed on.
    importarFichero(
        encargo, !hasMarker("clientes.dat") && hasMarker("clientesx.dat") ? "clientesx.dat" : "clientes.dat");
}

void importarFichas(Encargo& encargo) {
    importarFichero(encargo, "fichas.dat");
    // Done for requests, not for commands.
    if (!encargo.deComando && hasMarker("asign.tst")) AsignarPosicionesFamilias();
}

// A request takes the second way and returns to its dispatcher. A command with EnlaceDervaline
// takes the first and ends the program; any other ends it only with the marker sal.txt.
void importarListaYEnviar(Encargo& encargo) {
    if (encargo.deComando && Marcas.EnlaceDervaline) {
        // With neither file the result stays as it was and nothing is sent. With global.dat alone,
        // a result of Hecho drops to ConReparos, and a worse one is kept.
        const bool hayGlobal = traerDeTienda("global.dat");
        if (hayGlobal) importarGlobal(encargo);
        if (traerDeTienda("articulo.dat")) {
            EscribirLog("ruta:" + programFolder());
            importarFichero(encargo, "articulo.dat", CarpetaTienda() + "/articulo.dat");
            enviarLoImportado();
        } else if (hayGlobal && encargo.resultado == ResultadoTrabajo::Hecho) {
            encargo.resultado = ResultadoTrabajo::ConReparos;  // and nothing sent
        }
    } else {
        EscribirLog("Parámetro Importar y Enviar... Se realiza importación Fichero:" + encargo.parametro);
        importarFicheros(encargo);
        enviarLoImportado();
        if (!encargo.deComando || !hasMarker("sal.txt")) return;
    }
    // Their callers wait for no marker.
    TerminarTrabajo(Estado.ErrorComunicacion == 1 ? ResultadoTrabajo::Fallido : encargo.resultado);
}

void importarGlobalYEnviar(Encargo& encargo) {
    if (hasMarker("global.dat")) {
        importarGlobal(encargo);
    } else {
        // What else has changed needn't wait for the file.
        EscribirLog("No existe global.dat, sólo se envía");
        encargo.resultado = ResultadoTrabajo::ConReparos;
    }
    // Reached with or without global.dat, but without it the result is already ConReparos.
    enviarCambios();
}
