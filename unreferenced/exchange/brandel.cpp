/*
 * Gathers two optional files of a folder into one beside the program. Each is awaited, read,
 * appended and only then deleted, so that a failure on the way loses no lines.
 */
#include "unreferenced/exchange/brandel.h"

#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

void Trae_Ficheros_Brandel(const QString& carpeta) {
    for (const QString numero : {"1", "2"}) {
        const QString origen = resolvePath(carpeta, "artibal" + numero), destino = besideProgram("artibal");
        if (!isPlainFile(origen)) continue;
        QStringList lineas;
        try {
            EsperarEscritor(origen);
            lineas = readTextLines(origen);
        } catch (const FileError&) {
            // This ends the whole run: when the first file cannot be read, the second is not tried
            // either.
            return EscribirLog("BRANDEL : Sin acceso de lectura a artibal" + numero);
        }
        replaceTextLines(destino, isPlainFile(destino) ? readTextLines(destino) + lineas : lineas);
        try {
            removeFile(origen);
        } catch (const FileError&) {
            EscribirLog("BRANDEL : Archivo bloqueado --> No puedo borrar ARTIBAL" + numero);
        }
    }
}
