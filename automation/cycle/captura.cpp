/*
 * Fetches the shop system's data files by FTP and unpacks their archives in the program folder.
 * Archives left from earlier go first, then the plain files are fetched, then each missing archive
 * is fetched and unpacked at once. A file that waits for its import blocks both its download and
 * the unpacking over it. Failures are collected and thrown together at the end, so a bad archive
 * doesn't hold up the next.
 */
#include "automation/cycle/captura.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/systems/zerbal.h"
#include "platform/files/barename.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/archive.h"
#include "platform/text/failure.h"
#include "scale/files/comprimidos.h"
#include "scale/files/ftp.h"

namespace {

// The name from the settings must be bare, so that it can't lead out of the program folder, and is
// left out when the list has it in other capitals.
QStringList conElPropio(QStringList nombres, const QString& propio) {
    if (!propio.isEmpty() && isBareName(propio) && !nombres.contains(propio, Qt::CaseInsensitive))
        nombres << propio;
    return nombres;
}

QStringList ficheros() {
    return conElPropio({"fampos.dat", "venpos.dat", "artcon.dat", "clientes.dat", "clientesx.dat"},
                       Parametros.FicheroZerbal);
}

QStringList archivos() {
    const QString& propio = Parametros.FicheroZerbal;
    // "datos.dat" gives "datos.rar"; a name without a point adds no archive.
    return conElPropio({"fampos.rar", "venpos.rar", "artcon.rar", "clientes.rar"},
                       propio.contains(u'.') ? QString(propio.section(u'.', 0, 0) + ".rar") : QString());
}

bool esperaImportacion(const QString& nombre) {
    // A rejected file no longer counts as waiting, so a new one may take its place.
    return hasMarker(nombre) && !hasMarker("raro") && !RechazadoPorImportacion(nombre);
}

void traer(const QString& nombre, const SubidasFtp& subidas) {
    // Asked anew for each file, since the connection may drop or the user may stop the pass
    // between two.
    if (Estado.FtpConectado && !Estado.PasadaDetenida()) CapturarFicheroFtp(nombre, subidas);
}

// An empty leftover would count as present and keep the real file from being fetched.
void borrarSiVacio(const QString& nombre) {
    const QString ruta = besideProgram(nombre);
    if (isPlainFile(ruta) && QFileInfo(ruta).size() == 0 && !EsperaSusLineas(ruta) && !isBeingWritten(ruta))
        removeFile(ruta);
}

// An archive names its own content, which must not be a program that is started later.
QString ficheroDe(const QString& archivo) {
    const QString nombre = rarEntryName(besideProgram(archivo));
    if (!(ficheros() + FicherosZerbal()).contains(nombre, Qt::CaseInsensitive) || nombre.isEmpty())
        throw ArchiveError(ArchiveError::Refused, "no contiene un fichero de datos: " + nombre);
    // This call comes before the one that writes the content out. Failing here sets the archive
    // aside as ".err"; failing there keeps it for another try.
    if (DescomprimirRar(1, archivo, {}, {}) != 0) throw ArchiveError(ArchiveError::Damaged, "está dañado");
    return nombre;
}

void desempaquetar(const QString& archivo, QStringList& fallos) {
    borrarSiVacio(archivo);
    const QString ruta = besideProgram(archivo);
    if (!isPlainFile(ruta) || EsperaSusLineas(ruta)) return;
    try {
        if (!TerminadoDeEscribir(ruta)) return;
        // Taken before the archive is read: if a newer one arrives meanwhile, the stamp no longer
        // fits and it isn't deleted.
        const FileStamp leido(ruta);
        if (esperaImportacion(ficheroDe(archivo))) return;
        // A sound archive that can't be written out, as on a full disk, is tried again.
        if (DescomprimirRar(0, archivo, {}, {}) != 0)
            fallos << archivo + " no se puede descomprimir";
        else if (isUntouched(ruta, leido))
            removeFile(ruta);
    } catch (const FileError& error) {
        fallos << QString::fromUtf8(error.what());
    } catch (const ArchiveError& error) {
        fallos << archivo + ' ' + QString::fromUtf8(error.what());
        // QFile::rename() doesn't overwrite, so an older ".err" has to go first.
        removeFile(ruta + ".err");
        QFile::rename(ruta, ruta + ".err");
    }
}

}  // namespace

void TraerFicherosTienda() {
    QStringList fallos;
    // One that has waited is older than what the server has.
    for (const QString& archivo : archivos()) desempaquetar(archivo, fallos);
    if (Estado.FtpConectado) {
        EscribirLog("comienzo...");
        for (const QString& nombre : ficheros()) borrarSiVacio(nombre);
        QStringList nombres = ficheros() + archivos();
        nombres.removeIf(esperaImportacion);
        const SubidasFtp subidas = MirarSubidasFtp(nombres);
        for (const QString& nombre : ficheros())
            if (!esperaImportacion(nombre)) traer(nombre, subidas);
        for (const QString& archivo : archivos()) {
            // Still there after the first loop, so it waits for its turn and must not be replaced.
            if (hasMarker(archivo)) continue;
            traer(archivo, subidas);
            desempaquetar(archivo, fallos);
        }
        EscribirLog("FIN.");
        if (!Estado.FtpConectado) fallos << "se ha perdido la conexión";
    }
    if (!fallos.isEmpty()) throw Failure(fallos.join("; "));
}
