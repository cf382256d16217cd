/*
 * Delivers each pending ticket as a file of its own, first into a folder beside the program and
 * then to the FTP server, if there is an account. For each ticket, enviarPendientes composes the
 * records, claims the file name, keeps a copy, uploads it and only then marks the rows. A ticket
 * whose name is still taken or whose upload fails stays unmarked, so a later run finds it again.
 * SinRecoger tells which names still wait on the other side, and CopiasEnBalanza clears the
 * scale's own file afterwards. A separate query counts what is still pending, by day.
 */
#include "interchange/tickets/zerbal.h"

#include <QScopedValueRollback>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "interchange/templates/resultado.h"
#include "interchange/templates/tomados.h"
#include "interchange/tickets/zerbalregistros.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/ftp.h"
#include "scale/files/subida.h"
#include "scale/link/transferencias.h"

namespace {

constexpr int intentos = 3;

// Some scales export each ticket themselves; their file goes once ours is delivered. No failure here counts.
class CopiasEnBalanza {
  public:
    void borrar(const FicheroTiquet& tiquet) {
        if (!Marcas.ModoSilvor && !Marcas.TiqueUnico) return;
        const RegNombreTiquet& numeros = tiquet.numeros;
        // Section 1, seller 3 and number 42 give "0103000042", followed by the last four
        // characters of our own file's name.
        const QString ruta = "/home/dezazez/Pictures/Clients/Export/" + digits(numeros.seccion, 2) +
                             digits(numeros.vendedor, 2) + digits(numeros.numero, 6) + tiquet.nombre.right(4);
        // The replacement works on a copy, because `ruta` is still needed with its slashes for the
        // removal.
        EscribirLog("Borrar en Balanza:\\\\" + Parametros.IpBalanzaActual +
                    QString(ruta).replace(u'/', u'\\'));
        try {
            // The flag is set before the attempt. A scale that doesn't answer is therefore called
            // once in a run, and the later tickets find the session closed and go on.
            if (!std::exchange(llamada, true)) AbrirSsh(sesion, Parametros.IpBalanzaActual);
            if (sesion.isOpen()) sesion.remove(ruta);
        } catch (const std::exception& error) {
            EscribirLog("No se puede borrar en la balanza: " + QString::fromUtf8(error.what()));
        }
    }

  private:
    SshLink sesion;
    bool llamada = false;
};

// Gives the path of the copy that stays.
QString guardar(const QString& carpeta, const FicheroTiquet& tiquet) {
    // The records are written complete under a neutral name first, so the ticket's own name
    // doesn't stand for a half-written file while they are being written.
    const QString buffer = carpeta + "/tiquet.buffer", copia = carpeta + u'/' + tiquet.nombre;
    replaceTextLines(buffer, tiquet.registros);
    if (addName(buffer, copia)) return copia;
    // The same again is the ticket of a run that could not deliver it.
    if (isPlainFile(copia) && readFile(copia) != readFile(buffer))
        EscribirLog("Otro tiquet con el mismo nombre sustituye a " + copia);
    // The comparison above has to come before this copy, after which both files would be the same.
    copyFile(buffer, copia);
    return copia;
}

// What the shop's system has not fetched yet.
class SinRecoger {
  public:
    explicit SinRecoger(const QString& carpeta) : carpeta(carpeta) {}

    // The server is asked for its list once a run: a question for each ticket that waits would hold the
    // window for seconds. An account that may only write gets none, or an empty one, so that it has to ask
    // for the file itself.
    bool contiene(const QString& nombre) {
        if (!HayCuentaFtp()) return isPlainFile(carpeta + u'/' + nombre);
        if (!std::exchange(pedida, true)) preguntar([&] { lista = ListarFicherosFtp(); });
        if (!lista.isEmpty()) return lista.contains(nombre, Qt::CaseInsensitive);
        const bool esta = estaEnServidor(nombre);
        // A missing file and a server that hides its files look alike here, so the doubt is kept
        // until comprobar can test it with a name that was surely delivered.
        aCiegas |= !esta;
        return esta;
    }

    // A server that doesn't even show what it has just got can't tell what was fetched.
    void comprobar(const QString& nombre) {
        // Static, so the warning is given once while the program runs, whereas `comprobado`
        // belongs to one run of the export.
        static bool avisado = false;
        // The order matters: `comprobado` is used up only when there is a doubt, and the server is
        // asked at most once.
        if (!aCiegas || std::exchange(comprobado, true) || estaEnServidor(nombre)) return;
        if (std::exchange(avisado, true)) return;
        EscribirLog(
            "El servidor FTP no deja ver qué tiques están sin recoger: uno puede sustituir a otro del mismo "
            "nombre. Con \"VV\" en \"Nombre Fichero Tiquets\" cada vendedor tiene sus nombres");
    }

  private:
    static bool estaEnServidor(const QString& nombre) {
        bool esta = false;
        // A file of size 0 counts as not there.
        preguntar([&] { esta = TamanoFicheroFtp(nombre) > 0; });
        return esta;
    }

    // Asks up to three times, connecting again when the link is down. An answer counts only if the
    // connection still stands after it, since a broken link may leave an empty list or no size.
    static void preguntar(const std::function<void()>& pregunta) {
        for (int intento = 0; intento < intentos; ++intento) {
            if (!Estado.FtpConectado && !ConectarFtpConfigurado()) break;
            pregunta();
            if (Estado.FtpConectado) return;
        }
        // To answer "not there" instead could let a new ticket replace one that still waits.
        throw Failure("el servidor FTP no dice qué tiques están sin recoger");
    }

    const QString carpeta;
    QStringList lista;
    bool pedida = false, aCiegas = false, comprobado = false;
};

void anunciar(const FicheroTiquet& tiquet) {
    Ventana.LblGA = QTime::currentTime().toString(u"HH:mm:ss ") + LeerTextoIdioma(Txt::EnviandoTiquets) +
                    u' ' + tiquet.barras;
    if (Parametros.LogSistema) EscribirLog(Ventana.LblGA);
}

bool enviarPendientes() {
    const Database tienda = AbrirBaseDatos();
    const RegistrosZerbal registros(tienda);
    LectorTiquets pendientes = registros.pendientes();
    // Without pending tickets the server isn't called at all, and that counts as success.
    if (!pendientes.hay()) return true;
    if (HayCuentaFtp() && !Estado.FtpConectado && !ConectarFtpConfigurado()) {
        EscribirLog("No se pueden enviar los tiquets por FTP: " + FalloFtp());
        return false;
    }
    makeFolder(besideProgram("exporta"));
    const QString carpeta = besideProgram("exporta");

    const auto marcar = [&](const TiquetLeido& tiquet) {
        ExportedRows filas;
        tiquet.marcar(std::bind_front(&ExportedRows::add, &filas));
        filas.mark(tienda);
    };
    // The window gets its earlier state back on every way out, exceptions included. With max, a
    // stricter block that is already set isn't loosened.
    const QScopedValueRollback bloqueo(Ventana.Bloqueada,
                                       std::max(Ventana.Bloqueada, EstadoVentana::SalvoParar));
    CopiasEnBalanza enBalanza;
    NombresTomados tomados(tienda, {});
    SinRecoger sinRecoger(carpeta);
    bool rechazados = false;
    // Each is marked by itself: after a kill the server gets at most one ticket a second time.
    const bool recorridos = pendientes.recorrer([&](const TiquetLeido& tiquet) {
        // A header without lines gives no file, but it is marked, or it would come back in each
        // run.
        if (tiquet.lineas.isEmpty()) {
            marcar(tiquet);
            return true;
        }
        const FicheroTiquet fichero = registros.componer(tiquet);
        const QString& nombre = fichero.nombre;
        // The question to the server is handed over as a function, so it costs nothing unless
        // tomar calls it. A refused ticket doesn't stop the others.
        if (!tomados.tomar(
                {carpeta + u'/' + nombre, fichero.numeros, fichero.dia, tiquet.cabecera.back().whole()},
                [&] { return sinRecoger.contiene(nombre); })) {
            rechazados = true;
            return true;
        }
        tomados.anotar();
        const QString copia = guardar(carpeta, fichero);
        anunciar(fichero);
        if (const Subida subida = SubirAlServidor(copia, nombre, intentos); HaFallado(subida)) {
            rechazados = true;
            // Without a connection the walk ends, as the remaining tickets need the same server.
            // After another failure the next ticket is tried.
            return subida != Subida::SinConexion;
        }
        // Marked before the two steps below, so that trouble in them can't leave a delivered
        // ticket pending.
        marcar(tiquet);
        sinRecoger.comprobar(nombre);
        enBalanza.borrar(fichero);
        return true;
    });
    tomados.avisar();
    return recorridos && !rechazados;
}

}  // namespace

bool Zerbal_EnviaTiquetsPendientes() {
    // Stays false when enviarPendientes ends by an exception.
    bool todos = false;
    IntentarExportacion("los tiquets pendientes", [&](Exportacion&) { todos = enviarPendientes(); });
    return todos;
}

QString TiquetsSinEntregar(QDate desde, QDate hasta) {
    const bool enlazada = Parametros.EnlaceZerbal && Parametros.ZerbalDejarTiquets && !Marcas.EnlaceCorvane;
    if (Marcas.ModoPirvel || !(enlazada || hasMarker("merlida.cfg"))) return {};
    // The range is half open, up to the day after `hasta`, so tickets at any hour of the last day
    // count. The "+" keeps the search off an index on the marks.
    const QString sql =
        u"select substr(d_fecha,1,10),count(*) from cabecera where d_fecha>=? and d_fecha<?"
        " and +reserv3 in ('NO','--') group by 1"_qs;
    QStringList dias;
    qint64 todos = 0;
    for (const Values& dia : Scan(AbrirBaseDatos(), sql, {desde, hasta.addDays(1)})) {
        dias += u"%1 del %2"_qs.arg(dia[1].whole()).arg(dia[0].date().toString(u"dd/MM/yyyy"));
        todos += dia[1].whole();
    }
    return dias.isEmpty() ? QString() : u"%1 (%2)"_qs.arg(todos).arg(dias.join(u", "));
}
