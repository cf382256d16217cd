/*
 * Runs jobs on a scale over SSH: dumps its databases or ticket tables there and fetches the
 * results, fetches a single file of /tmp, or loads a prepared dump into it. Each job is a lambda
 * given to conSesion, which opens the link, runs the job and turns SSH and file errors into a log
 * line and a false result. An error that a job doesn't catch itself skips all its remaining steps,
 * so their order decides what is left on the scale afterwards.
 */
#include "scale/link/volcados.h"

#include <QDateTime>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "scale/link/clave.h"
#include "scale/link/transferencias.h"

namespace {

constexpr int segundosVolcado = 3600;  // a scale may keep years of tickets

// The password goes to the scale's programs as an option file on their standard input, never in a command.
QByteArray opcionesCliente() {
    QString clave = LeerClaveBalanza();
    // Backslashes are doubled first; the other way round, the one put before a quote would be
    // doubled too and the quote would end the password. So a"b\c becomes a\"b\\c.
    clave.replace(u'\\', "\\\\").replace(u'"', "\\\"");
    return ("[client]\nuser=corvMaster\npassword=\"" + clave + "\"\n").toUtf8();
}

QString momento() { return QDateTime::currentDateTime().toString("ddMMyyyy-HHmmss"); }

QString carpetaVolcados() {
    const QString carpeta = besideProgram("mbdfiles");
    makeFolder(carpeta);
    return carpeta + u'/';
}

// For the shell: a quote inside closes the string, adds an escaped quote and opens it again, so
// it's becomes 'it'\''s'.
QString entrecomillado(QString texto) { return u'\'' + texto.replace(u'\'', "'\\''") + u'\''; }

template <class Trabajo>
bool conSesion(const char* nombre, const QString& balanza, Trabajo trabajo) {
    try {
        SshLink sesion;
        AbrirSsh(sesion, balanza);
        if (!sesion.isOpen()) return false;
        trabajo(sesion);
        return true;
    } catch (const SshError& error) {
        EscribirLog(u"Error en %1:%2 %3"_qs.arg(QLatin1String(nombre), balanza, error.reason));
    } catch (const FileError& error) {
        EscribirLog(u"Error en %1:%2 %3"_qs.arg(QLatin1String(nombre), error.path, error.reason));
    }
    return false;
}

}  // namespace

bool CopiarBaseBalanza() {
    return conSesion("CopiarBaseBalanza", Parametros.IpVektaQN, [](SshLink& sesion) {
        const QString nombre = "ddbb-" + momento() + "dump.sql.gz";
        const QString volcado = "/tmp/" + nombre;
        // A pipe ends with the status of its last program, so that of the dump is printed beside it.
        const QByteArray estado = sesion.run(
            "{ { cat | mysqldump --defaults-extra-file=/dev/stdin --opt --all-databases; echo $? >&3; }"
            " | gzip > " +
                volcado + "; } 3>&1",
            opcionesCliente(), segundosVolcado);
        // Only a printed "0" counts. An empty answer is a failure too, and the partial dump is
        // removed before the error leaves the job.
        if (estado.trimmed() != "0") {
            sesion.remove(volcado);
            throw SshError(SshError::Failed, "mysqldump: " + QString::fromLatin1(estado));
        }
        // The copy that stays on the scale is optional: when it fails, that is logged and the dump
        // is still fetched.
        try {
            sesion.run("cp " + volcado + " /home/dezazez/Documents/databases/" + nombre, {}, segundosVolcado);
        } catch (const SshError& error) {
            EscribirLog("CopiarBaseBalanza: no queda copia en la balanza: " + error.reason);
        }
        sesion.get(volcado, carpetaVolcados() + nombre);
        sesion.remove(volcado);
    });
}

bool DescargarTiquetsCsv() {
    return conSesion("DescargarTiquetsCsv", Parametros.IpVektaQN, [](SshLink& sesion) {
        // A folder of its own: the database server doesn't write over files, and they belong to it.
        const QString carpeta = "/tmp/tiquets" + momento();
        sesion.run("mkdir -m 777 " + carpeta);
        for (const char* tabla : {"htickets", "ltickets"}) {
            sesion.run("cat | mysqldump --defaults-extra-file=/dev/stdin -t -T" + carpeta + " mbd " + tabla +
                           " --fields-terminated-by=';'",
                       opcionesCliente(), segundosVolcado);
            sesion.get(carpeta + u'/' + tabla + ".txt", carpetaVolcados() + momento() + tabla + ".csv");
        }
        sesion.run("rm -rf " + carpeta);
    });
}

bool DescargarFicheroTmp(const QString& nombre) {
    return conSesion("DescargarFicheroTmp", Parametros.IpVektaQN,
                     [&](SshLink& sesion) { sesion.get("/tmp/" + nombre, besideProgram(nombre)); });
}

bool RestaurarBaseLimpia(const QString& balanza) {
    const QString volcado = besideProgram("backupLimpio" + Estado.VersionBalanza + ".sql");
    // Both are needed: the marker under the plain name and the dump under the name with the
    // version, such as backupLimpio3.5.sql for "3.5".
    if (!hasMarker("backupLimpio.sql") || !isPlainFile(volcado)) return false;
    return conSesion("RestaurarBaseLimpia", balanza, [&](SshLink& sesion) {
        AbrirSesionSsh(balanza);
        const bool subido = TransferirBalanza(VolcadoLimpio, balanza, volcado);
        // Closed before the result is looked at, so that a failed upload doesn't leave it open.
        CerrarSesionSsh();
        if (!subido) throw SshError(SshError::Failed, "el volcado no ha llegado a la balanza");
        // Standard input is needed twice. 3<&0 first keeps the pipe with the password as
        // descriptor 3, then < puts the dump in its place; in the reverse order mysql would read
        // the dump as its options.
        sesion.run("cat | mysql --defaults-extra-file=/dev/fd/3 mbd 3<&0 < " +
                       entrecomillado("/home/dezazez/Pictures/" + fileName(volcado)),
                   opcionesCliente(), segundosVolcado);
    });
}
