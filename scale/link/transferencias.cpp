/*
 * Moves pictures, dumps and settings between this computer and a scale over SSH. Uploads go
 * through one shared session, which the caller opens with AbrirSesionSsh and closes with
 * CerrarSesionSsh around the TransferirBalanza calls; a plain reading of the settings and the
 * erasing of pictures use sessions of their own. A table gives each kind of upload its folder on
 * the scale. TransferirBalanza turns SSH and file errors into false and a line in the log, while
 * opening a session lets them through.
 */
#include "scale/link/transferencias.h"

#include <QRegularExpression>
#include <algorithm>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/ping.h"
#include "scale/link/clave.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"
#include "scale/link/motivo.h"

namespace {

SshLink sesionSsh;

struct Destino {
    int modo;
    const char *carpeta, *aviso;
};
constexpr Destino destinos[] = {
    {ImagenArticulo, "/home/dezazez/Pictures/Items/", "Transfer Items Images...:"},
    {ImagenFamilia, "/home/dezazez/Pictures/Families/", "Transfer Families Images...:"},
    {ImagenVendedor, "/home/dezazez/Pictures/Vendors/", "Transfer Vendors Images...:"},
    {ImagenPublicidad, "/home/dezazez/Pictures/", "Transfer Publicity Images...:"},
    {ImagenLogo, "/home/dezazez/Pictures/Logos/", "Transfer Logo Images...:"},
    {VolcadoLimpio, "/home/dezazez/Pictures/", "Transfer Dump to restore...:"},
};

// The scale's own settings land in a folder apart: their names are the scale's, and here files have meanings.
void leerConfiguracion(SshLink& sesion) {
    constexpr char remota[] = "/usr/local/scale/conf/";
    const QString local = besideProgram("scale_conf");
    makeFolder(local);
    const QStringList nombres = sesion.files(remota);
    // Names with a slash or backslash are passed over, so each copy lands directly in scale_conf.
    for (const QString& nombre : nombres)
        if (!nombre.contains(u'/') && !nombre.contains(u'\\'))
            sesion.get(remota + nombre, local + u'/' + nombre);

    // A scale.cnf from an earlier reading may still lie in the local folder, and its version must
    // not pass for this scale's.
    if (!nombres.contains("scale.cnf")) return;
    static const QRegularExpression finDeLinea("\r\n|\r|\n");
    for (const QString& linea : readText(local + "/scale.cnf").split(finDeLinea)) {
        const qsizetype lugar = linea.indexOf("VersionQN");  // "VersionQN = 3.5"
        // The 12 skipped characters are "VersionQN" and " = ", so the blanks count; the three
        // behind them are the version.
        if (lugar >= 0) Estado.VersionBalanza = linea.mid(lugar + 12, 3);
    }
}

void subir(const Destino& destino, const QString& balanza, const QString& fichero) {
    WaitNotice::tell(destino.aviso + balanza, fichero);
    EscribirLog(fichero);
    const QString remoto = destino.carpeta + fileName(fichero);
    if (Estado.BorrarAntesDeSubir) sesionSsh.remove(remoto);
    sesionSsh.put(fichero, remoto);
}

SshAddress acceso(const QString& balanza) {
    const QString claves = besideProgram("etc/clavesssh.txt");
    makeFolder(folderOf(claves));
    return {.host = plainAddress(balanza),
            .user = "dezazez",
            .password = LeerClaveBalanza(),
            .knownHosts = claves};
}

// The other scales' addresses come from the server scale's database. Whoever has only taken its place could
// name a host of his own there, but he doesn't have its key.
void exigirServidora(const QString& balanza) {
    const QString nombre = LeerNombreServidor();
    const QString servidora =
        plainAddress(nombre.isEmpty() ? Parametros.IpVektaQN : nombre.section(u':', 0, 0));
    if (plainAddress(balanza) == servidora) return;
    try {
        SshLink sesion;
        AbrirSsh(sesion, servidora);
        // AbrirSsh leaves the session closed without an error when the ping fails; here that has
        // to stop the first contact with the other scale.
        if (!sesion.isOpen()) throw SshError(SshError::NoAnswer, MotivoSinRespuesta(servidora));
    } catch (const SshError& error) {
        if (error.kind != SshError::OtherHost) throw;
        throw SshError(error.kind, MotivoOtraBalanza(servidora));
    }
}

}  // namespace

void AbrirSsh(SshLink& sesion, const QString& balanza) {
    sesion.close();  // never another scale's
    if (ComprobarPing(balanza)) sesion.open(acceso(balanza));
}

void AbrirSesionSsh(const QString& balanza) {
    // A scale whose key is already noted skips the detour through the server scale.
    if (!isKnownHost(acceso(balanza))) exigirServidora(balanza);
    AbrirSsh(sesionSsh, balanza);
}

void CerrarSesionSsh() { sesionSsh.close(); }

bool TransferirBalanza(int modo, const QString& balanza, const QString& fichero) {
    try {
        if (modo == LeerConfiguracion) {
            // The shared session ends here, so uploads after this need AbrirSesionSsh again.
            CerrarSesionSsh();
            SshLink sesion;
            AbrirSsh(sesion, balanza);
            if (!sesion.isOpen()) return false;
            leerConfiguracion(sesion);
            return true;
        }
        if (!ComprobarPing(balanza)) return false;
        // Uses the shared session that the upload needs anyway, and copies the scale's settings
        // into scale_conf before the dump goes up.
        if (modo == VolcadoLimpio) leerConfiguracion(sesionSsh);
        for (const Destino& destino : destinos)
            if (destino.modo == modo) return subir(destino, balanza, fichero), true;
        return false;
    } catch (const SshError& error) {
        if (error.kind == SshError::OtherHost) MostrarDato(MotivoOtraBalanza(balanza));
        EscribirLog("Error en TransferirBalanza:" + balanza + " " + error.reason);
    } catch (const FileError& error) {
        EscribirLog("Error en TransferirBalanza:" + error.path + " " + error.reason);
    }
    return false;
}

void BorrarImagenes(const QString& balanza) {
    // The row for ImagenPublicidad has to stay in the table, as the result is used without a test.
    const QString carpeta = std::ranges::find(destinos, ImagenPublicidad, &Destino::modo)->carpeta;
    SshLink sesion;
    AbrirSsh(sesion, balanza);
    if (!sesion.isOpen()) return;
    for (const QString& nombre : sesion.files(carpeta))
        if (nombre.endsWith(".png", Qt::CaseInsensitive)) sesion.remove(carpeta + nombre);
}
