#include "interchange/systems/soltado.h"

#include <QFileInfo>

#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "importcontrol/layout/layout.h"
#include "interchange/host/anfitrion.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"

namespace {

// A database with its journal and its lock, the settings, the programs.
bool esDelPrograma(const QString& destino) {
    const QString nombre = fileName(destino);
    return nombre.contains(".mdb", Qt::CaseInsensitive) ||
           nombre.compare(fileName(Rutas.RutaParametros), Qt::CaseInsensitive) == 0 ||
           QFileInfo(destino).isExecutable();
}

}  // namespace

std::optional<ResultadoImport> ImportarSoltado(const QString& ruta) {
    const QString nombre = fileName(ruta), destino = FicheroTrabajo(nombre);
    const bool conFormato = isPlainFile(layoutPath(Rutas.RutaTrabajo, nombre));
    if (QFileInfo(ruta) != QFileInfo(destino) && (conFormato || !esDelPrograma(destino)))
        copyFile(ruta, destino);
    if (!conFormato) return {};
    return Importar_Background(nombre, {.MuestraMensajes = true});
}
