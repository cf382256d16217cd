/*
 * Keeps three numbered FTP connections and moves files over them. Each transfer passes its result
 * through anotarEstado, which copies the state of place 0 into Estado.FtpConectado, and the
 * callers read that flag to tell a lost link from a refused file. Capturing takes two steps:
 * MirarSubidasFtp notes the sizes and waits, then CapturarFicheroFtp fetches what still has the
 * noted size, deletes it on the server and remembers a stamp of the copy for EsCapturaFtp.
 */
#include "scale/files/ftp.h"

#include <QElapsedTimer>
#include <QFile>
#include <QFileInfo>
#include <array>
#include <map>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/ftp.h"
#include "platform/link/ping.h"
#include "platform/pump/pump.h"

namespace {

constexpr int intentos = 3;
constexpr qint64 esperaMaxima = 30'000;

// Access goes through at(), so a place outside 0 to 2 throws std::out_of_range.
std::array<FtpLink, 3> ranuras;
QString ultimoFallo;
std::map<QString, FileStamp> capturas;  // by path

QString ficheroCuenta() { return besideProgram("getputfileftp.dat"); }

// A lost link shows only when it is used.
template <class Valor>
Valor anotarEstado(int ranura, Valor resultado) {
    // The operation has already run as an argument of this call, so isOpen() tells the state after
    // it.
    if (ranura == 0) Estado.FtpConectado = ranuras[0].isOpen();
    return resultado;
}

}  // namespace

bool ConectarFtp(const QString& servidor, const QString& usuario, const QString& clave, int ranura) {
    FtpLink& enlace = ranuras.at(size_t(ranura));
    enlace.close();
    const bool responde = ComprobarPing(servidor);
    const bool conectado = responde && enlace.open({servidor, usuario, clave});
    // Without an answer to the ping, open() isn't tried and failure() would tell nothing of this
    // attempt.
    if (ranura == 0) ultimoFallo = servidor + ": " + (responde ? enlace.failure() : "no responde al ping");
    return anotarEstado(ranura, conectado);
}

void DesconectarFtp(int ranura) {
    ranuras.at(size_t(ranura)).close();
    anotarEstado(ranura, true);
}

bool HayCuentaFtp() { return isPlainFile(ficheroCuenta()); }

bool ConectarFtpConfigurado() {
    // Closing first leaves FtpConectado false if the account file then turns out to be unreadable
    // or too short.
    DesconectarFtpConfigurado();
    try {
        const QStringList cuenta = readTextLines(ficheroCuenta());
        if (cuenta.size() >= 3) return ConectarFtp(cuenta[0], cuenta[1], cuenta[2]);
        ultimoFallo = ficheroCuenta() + " tiene menos de tres líneas";
    } catch (const FileError& error) {
        ultimoFallo = QString::fromUtf8(error.what());
    }
    return false;
}

void DesconectarFtpConfigurado() { DesconectarFtp(0); }

bool SubirFicheroFtp(const QString& fichero, const QString& nombreRemoto, int ranura, bool texto) {
    FtpLink& enlace = ranuras.at(size_t(ranura));
    const bool subido = enlace.put(fichero, nombreRemoto, texto);
    if (ranura == 0) ultimoFallo = enlace.failure();
    return anotarEstado(ranura, subido);
}

QString FalloFtp() { return ultimoFallo; }

bool DescargarFicheroFtp(const QString& nombreRemoto, const QString& fichero, int ranura) {
    return anotarEstado(ranura, ranuras.at(size_t(ranura)).get(nombreRemoto, fichero));
}

bool BorrarFicheroFtp(const QString& nombreRemoto, int ranura) {
    return anotarEstado(ranura, ranuras.at(size_t(ranura)).remove(nombreRemoto));
}

qint64 TamanoFicheroFtp(const QString& nombreRemoto, int ranura) {
    FtpLink& enlace = ranuras.at(size_t(ranura));
    const qint64 tamano = enlace.size(nombreRemoto);
    // When the first query gives zero or less, length() is asked as a second way to the size.
    return anotarEstado(ranura, tamano > 0 ? tamano : enlace.length(nombreRemoto));
}

QStringList ListarFicherosFtp(int ranura) { return anotarEstado(ranura, ranuras.at(size_t(ranura)).list()); }

SubidasFtp MirarSubidasFtp(const QStringList& nombres) {
    SubidasFtp subidas;
    for (const QString& nombre : nombres) {
        EscribirLog("Intento captura fichero " + nombre + " en FTP.");
        qint64 tamano = anotarEstado(0, ranuras[0].size(nombre));
        // A link that dropped unnoticed shows here: connect once more and ask again for the same
        // name. If that fails too, the remaining names are skipped.
        if (!Estado.FtpConectado && ConectarFtpConfigurado())
            tamano = anotarEstado(0, ranuras[0].size(nombre));
        if (!Estado.FtpConectado) break;
        if (tamano > 0) subidas.insert(nombre, tamano);
    }
    if (subidas.isEmpty())  // or the server tells no sizes
        for (const QString& nombre : ListarFicherosFtp())
            if (const qint64 tamano = nombres.contains(nombre) ? TamanoFicheroFtp(nombre) : 0; tamano > 0)
                subidas.insert(nombre, tamano);
    if (!subidas.isEmpty()) pumpFor(2000, [] { return Estado.PasadaDetenida(); });
    return subidas;
}

bool CapturarFicheroFtp(const QString& nombre, const SubidasFtp& subidas) {
    const auto visto = subidas.constFind(nombre);
    if (visto == subidas.cend()) return false;
    const QString copia = besideProgram(nombre);
    QElapsedTimer reloj;
    reloj.start();
    for (int intento = 0; intento < intentos; ++intento) {
        // The first attempt uses the connection as it stands; each later one comes after a lost
        // link and needs a new one.
        if (intento > 0 && !ConectarFtpConfigurado()) return false;
        const bool acabado = TamanoFicheroFtp(nombre) == *visto;
        // With the link alive, another size means that the file has changed or gone: noted as 5000
        // and now 7000, it is left for a later look. With the link lost, the size says nothing and
        // the loop goes on.
        if (!acabado && Estado.FtpConectado) return false;
        if (acabado && DescargarFicheroFtp(nombre, copia)) {
            // Deleted at once: a new file of the same size would go unread.
            if (QFileInfo(copia).size() == TamanoFicheroFtp(nombre)) {
                if (!BorrarFicheroFtp(nombre))
                    EscribirLog(nombre + " queda en el FTP y se capturará de nuevo: " + ranuras[0].failure());
                capturas.insert_or_assign(copia, FileStamp(copia));
                return true;
            }
            // The copy and the server's file differ in size, so the copy goes and the server keeps
            // its file.
            QFile::remove(copia);
            return false;
        }
        // The clock runs over all the attempts and is read only between them; it doesn't cut short
        // a transfer under way.
        if (reloj.elapsed() >= esperaMaxima) {
            EscribirLog("Se cierra conexión FTP tras 30 segundos...");
            DesconectarFtpConfigurado();
            return false;
        }
    }
    EscribirLog("No se puede capturar " + nombre + " por FTP: " + ranuras[0].failure());
    return false;
}

bool EsCapturaFtp(const QString& fichero) {
    const auto captura = capturas.find(fichero);
    return captura != capturas.end() && captura->second == FileStamp(fichero);
}
