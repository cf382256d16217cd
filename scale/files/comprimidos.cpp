/*
 * Opens a RAR archive to extract, test or look at it and turns the outcome into a number, with the
 * cause in the log when it fails.
 */
#include "scale/files/comprimidos.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/link/archive.h"

namespace {

int codigoRar(ArchiveError::Kind fallo) {
    switch (fallo) {
        case ArchiveError::Damaged:
            return 1010;
        case ArchiveError::NotOpened:
            return 15;
        default:
            return 16;
    }
}

}  // namespace

int DescomprimirRar(int operacion, const QString& archivo, const QString& clave, const QString& destino) {
    // A bare name such as datos.rar has no folder part and is looked for beside the program; a
    // path is used as given.
    const bool esNombre = folderOf(archivo).isEmpty();
    const RarWork trabajo = operacion == 0   ? RarWork::Extract
                            : operacion == 1 ? RarWork::Test
                                             : RarWork::Look;
    try {
        openRar(esNombre ? besideProgram(archivo) : archivo, trabajo,
                destino.isEmpty() ? Rutas.RutaTrabajo : destino, clave);
        return 0;
    } catch (const ArchiveError& error) {
        // Only an ArchiveError becomes a number; other exceptions pass on.
        EscribirLog("Error al descomprimir " + archivo + ": " + QString::fromUtf8(error.what()));
        return codigoRar(error.kind);
    }
}
