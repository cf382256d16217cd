/*
 * Brings a dropped file into the work folder and starts its import there. Whether it is imported
 * depends on a layout found by the file's name; without one the copy may still be made, but the
 * result is empty.
 */
#include "interchange/systems/soltado.h"

#include <QFileInfo>

#include "core/shop/escritor.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "importcontrol/layout/layout.h"
#include "interchange/host/anfitrion.h"
#include "interchange/templates/propios.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"

namespace {

// Nobody imports these, and some system's program may use them.
bool esBaseOPrograma(const QString& destino) {
    return fileName(destino).contains(".mdb", Qt::CaseInsensitive) || QFileInfo(destino).isExecutable();
}

}  // namespace

std::optional<ResultadoImport> ImportarSoltado(const QString& ruta) {
    const QString nombre = fileName(ruta), destino = FicheroTrabajo(nombre);
    const bool conFormato = isPlainFile(layoutPath(Rutas.RutaTrabajo, nombre));
    // A file dropped from the work folder itself is used where it lies.
    const bool esCopia = QFileInfo(ruta) != QFileInfo(destino);
    if (esCopia) {
        ExigirAjeno(destino);
        // A layout outweighs the kind of file: with one, even an ".mdb" is copied.
        if (conFormato || !esBaseOPrograma(destino)) {
            EsperarEscritor(ruta);
            copyFile(ruta, destino);
        }
    }
    if (!conFormato) return {};
    return Importar_Background(nombre, {}, {.CopiaDe = esCopia ? ruta : QString()});
}
