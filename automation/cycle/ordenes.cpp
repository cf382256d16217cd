#include "automation/cycle/ordenes.h"

#include <QScopedValueRollback>
#include <map>
#include <optional>

#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/plantilla.h"
#include "platform/doors/unattended.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QString ruta(const QString& nombre) { return FicheroTrabajo("asorden/" + nombre); }

bool exportar(const QString& plantilla) {
    if (!ExistePlantilla(plantilla)) {
        EscribirLog("export.ord: no existe la plantilla " + plantilla);
        return true;
    }
    bool hecha = false;
    runUnattended("export.ord", [&] { hecha = !ExportarFichero(plantilla).fallo; });
    if (!hecha) EscribirLog("export.ord: queda pendiente " + plantilla);
    return hecha;
}

}  // namespace

bool HayOrden(const QString& nombre) { return isPlainFile(ruta(nombre)); }

bool TomarOrden(const QString& nombre) {
    static std::map<QString, FileStamp> imborrables;
    const QString orden = ruta(nombre);
    if (!isPlainFile(orden)) return false;
    const FileStamp sello(orden);
    if (const auto vista = imborrables.find(orden); vista != imborrables.end() && vista->second == sello)
        return false;
    if (runUnattended(nombre, [&] { removeFile(orden); })) imborrables.insert_or_assign(orden, sello);
    return true;
}

void AtenderExportOrd() {
    const QString orden = ruta("export.ord");
    if (!isPlainFile(orden)) return;
    const SistemaOcupado ocupado;
    // A user's command waits for it as for a pass: they would share files and the FTP connection.
    const QScopedValueRollback enCurso(Estado.CicloEnCurso, true);
    // It is looked at every ten seconds. One that is never closed is told once.
    static std::optional<FileStamp> sinCerrar;
    if (sinCerrar == FileStamp(orden) && isBeingWritten(orden)) return;
    sinCerrar = FileStamp(orden);
    const bool cerrada = TerminadoDeEscribir(orden);
    sinCerrar.reset();
    if (!cerrada) return;
    const FileStamp sello(orden);
    const QStringList leidas = readTextLines(orden);
    QStringList quedan;
    for (const QString& linea : leidas)
        if (const QString plantilla = linea.trimmed(); !plantilla.isEmpty() && !exportar(plantilla))
            quedan << plantilla;

    if (isPlainFile(orden) && FileStamp(orden) != sello) {
        // Added to, or written anew: then the same lines are a new order.
        const QStringList ahora = readTextLines(orden);
        const bool ampliada = ahora.size() > leidas.size() && ahora.mid(0, leidas.size()) == leidas;
        quedan << ahora.mid(ampliada ? leidas.size() : 0);
        quedan.removeDuplicates();
    } else if (!quedan.isEmpty() && quedan == leidas) {
        return;
    }
    if (quedan.isEmpty())
        removeFile(orden);
    else
        replaceTextLines(orden, quedan);
}
