/*
 * Uploads files through place 0 of the FTP connections, either as they are or zipped first, and
 * tells the outcome as a Subida. The public functions check that there is an account and then
 * share subir, which does the attempts. A TandaFtp passed from call to call carries the lost
 * connection and the names already used.
 */
#include "scale/files/subida.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/link/archive.h"
#include "scale/files/ftp.h"

namespace {

Subida fallo(Subida resultado, const QString& fichero, const QString& causa) {
    EscribirLog(u"No se puede subir %1 por FTP: %2"_qs.arg(fichero, causa));
    return resultado;
}

Subida subir(const QString& fichero, const QString& nombreRemoto, bool texto, int intentos,
             TandaFtp* tanda = nullptr) {
    if (tanda && tanda->sinConexion) {
        EscribirLog(u"Tampoco se sube %1 por FTP"_qs.arg(nombreRemoto));
        return Subida::SinConexion;
    }
    // Checked before connecting, as a new connection wouldn't help an unreadable file.
    if (!QFileInfo(resolvePath(fichero)).isReadable())
        return fallo(Subida::Rechazada, fichero, "no se puede leer");
    for (int intento = 0; intento < intentos; ++intento) {
        // With two attempts, the first uses an open connection and the second makes a new one,
        // since the old link may have died unnoticed.
        const bool conectado = (intento == 0 && Estado.FtpConectado) || ConectarFtpConfigurado();
        if (conectado && SubirFicheroFtp(fichero, nombreRemoto, 0, texto)) return Subida::Hecha;
    }
    if (tanda) tanda->sinConexion = !Estado.FtpConectado;
    return fallo(Estado.FtpConectado ? Subida::Rechazada : Subida::SinConexion, nombreRemoto, FalloFtp());
}

}  // namespace

Subida SubirAlServidor(const QString& fichero, const QString& nombreRemoto, int intentos) {
    return HayCuentaFtp() ? subir(fichero, nombreRemoto, true, intentos) : Subida::SinCuenta;
}

Subida ComprimirYSubirFtp(const QString& fichero, QDate dia, TandaFtp* tanda) {
    if (!HayCuentaFtp()) return Subida::SinCuenta;
    // Cuts at the first dot: ventas.dia.txt becomes ventas.zip, the same name as for ventas.txt.
    const QString nombre = fileName(fichero).section(u'.', 0, 0) + u".zip";
    const QString nombreRemoto = dia.toString(u"ddMMyy") + nombre;
    if (tanda) {
        // Stores the new file and gets the earlier one in one step; sending the same file again
        // isn't reported.
        const QString anterior = std::exchange(tanda->subidos[nombreRemoto.toLower()], fichero);
        if (!anterior.isEmpty() && anterior != fichero)
            EscribirLog(u"%1 sustituye a %2 en el servidor: %3"_qs.arg(fichero, anterior, nombreRemoto));
    }
    QString zip = FicheroTrabajo(nombre);
    // If the file to pack is itself ventas.zip in the work folder, the archive becomes
    // ventas.zip.zip, so that it doesn't overwrite its own source. The remote name stays the same.
    if (QFileInfo(zip) == QFileInfo(resolvePath(fichero))) zip += u".zip";
    try {
        zipFile(fichero, zip);
    } catch (const ArchiveError& error) {
        return fallo(Subida::Rechazada, fichero, "error al comprimir: " + QString::fromUtf8(error.what()));
    }
    return subir(zip, nombreRemoto, false, IntentosSubida, tanda);
}

Subida SubirExportacion(const QString& fichero, QDate dia, TandaFtp* tanda) {
    if (!hasMarker("nozip.txt")) return ComprimirYSubirFtp(fichero, dia, tanda);
    return HayCuentaFtp() ? subir(fichero, fileName(fichero), true, IntentosSubida, tanda)
                          : Subida::SinCuenta;
}
