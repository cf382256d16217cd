/*
 * Makes and checks the one connection to the scale's database. elegirDestino picks the host,
 * conectar pings and logs in, and conectarYContar wraps each attempt, turning its result into
 * EstadoEnlace, ErrorComunicacion and the monitor's texts. Switch_mode reuses a good connection or
 * makes one and prepares the scale; Switch_M goes to a given address without that preparation.
 * Neither returns a result, so callers look at EstadoEnlace, which is 0 when the connection
 * stands.
 */
#include "scale/link/conexion.h"

#include "core/log/log.h"
#include "core/settings/sistemas.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/ping.h"
#include "platform/pump/pump.h"
#include "scale/link/clave.h"
#include "scale/link/monitor.h"
#include "scale/link/motivo.h"
#include "scale/link/puesta.h"

namespace {

// Emptied before each attempt and filled only after PonerBalanzaAPunto, so a half-prepared
// connection isn't taken for a finished one.
QString servidorConectado;  // the configured address that the connection was set up for

// The monitor shows that a connection is made, and "Detener" rests meanwhile.
class Conectando {
  public:
    Conectando() : podiaDetener(Monitor.PuedeDetener) {
        Monitor.PuedeDetener = false;
        // The running clock is also the sign by which conectarYContar knows that an attempt is
        // under way.
        Monitor.Conectando.start();
    }
    ~Conectando() {
        // If the user has asked for the stop meanwhile, the button stays off even if it was on
        // before.
        Monitor.PuedeDetener = podiaDetener && !Estado.DetenerComunicacion;
        Monitor.Conectando.invalidate();
    }
    Conectando(const Conectando&) = delete;

  private:
    const bool podiaDetener;
};

// Which host and port to connect to. With several server scales dns.txt plays no part.
struct Destino {
    QString host, rotulo;
    enum { Configurado, PorNombre, Servidora, Dado } origen;
};

Destino elegirDestino() {
    if (Parametros.VariasServidoras) return {Parametros.IpVektaQN, "(SAM)-->", Destino::Servidora};
    // Comes before the reading of IpBalanzaActual below.
    SeleccionarIpBalanza();
    const QString nombre = LeerNombreServidor();
    if (nombre.isEmpty()) return {Parametros.IpBalanzaActual, "-->", Destino::Configurado};
    if (!nombre.contains(u':')) throw FileError("dns.txt", "falta el puerto");
    // A first line "caja:3306" gives host caja and port 3306, and the port replaces the configured
    // one in Parametros.
    Parametros.PuertoTcpIp = nombre.section(u':', 1);
    return {nombre.section(u':', 0, 0), "(SAM)-->", Destino::PorNombre};
}

void abrir(const QString& host) {
    ConexionBalanza.open({.host = plainAddress(host),
                          .port = Parametros.PuertoTcpIp.toInt(),
                          .user = "corvMaster",
                          .password = LeerClaveBalanza(),
                          .database = "mbd"});
}

// False: nobody answers there. Throws when the scale answers and refuses.
bool conectar(const Destino& destino) {
    if (destino.origen == Destino::PorNombre) EscribirLog(Parametros.PuertoTcpIp + " --> " + destino.host);
    MostrarYAnotar(LeerTextoIdioma(Txt::Conectando) + destino.rotulo + destino.host + "," +
                   Parametros.PuertoTcpIp);
    HacerEventos();
    // The ping comes first, so that a scale that is switched off is reported without a login
    // attempt.
    if (!ComprobarPing(destino.host)) {
        MostrarDato("No Ping:" + destino.host);
        Monitor.Motivo = MotivoSinRespuesta(destino.host);
        return false;
    }
    EscribirLog("Hay ping:" + destino.host);
    const auto anotar = [&](int error) {
        if (destino.origen != Destino::Configurado && destino.origen != Destino::Dado) return;
        EscribirLog(u"Estado Conexión:%1"_qs.arg(int(ConexionBalanza.isOpen())));
        EscribirLog(u"Error:%1"_qs.arg(error));
    };
    try {
        abrir(destino.host);
    } catch (const ServerError& error) {
        if (destino.origen == Destino::Dado || hasMarker("office.txt") || hasMarker("odbc53.txt"))
            anotar(error.number);
        throw;
    }
    anotar(0);
    return true;
}

// Makes the connection and tells every failure.
void conectarYContar(const std::function<bool()>& intento) {
    // HacerEventos in conectar may run a handler that asks for the connection again. Going on
    // would close the one being made.
    if (Monitor.Conectando.isValid()) return;  // asked by an event of the attempt that is under way
    CerrarConexionBalanza();
    servidorConectado.clear();
    if (!Monitor.Error) Monitor.Motivo.clear();  // the banner of an earlier step keeps its reason
    QString fallo;
    try {
        // Lives only inside the try: on a failure the clock is already stopped and the button
        // restored when the handlers run.
        const Conectando estado;
        if (intento()) {
            Estado.EstadoEnlace = 0;
            // After a stop by the user the error stays as it was, so a late success doesn't wipe
            // it out.
            if (!Estado.DetenerComunicacion) Estado.ErrorComunicacion = 0;
            return;
        }
    } catch (const ServerError& error) {
        Monitor.Motivo = Motivo(error);
        fallo = u"Err:%1 Desc.:%2"_qs.arg(error.number).arg(error.description);
    } catch (const FileError& error) {
        Monitor.Motivo = error.path + ": " + error.reason;
        fallo = "Err:0 Desc.:" + Monitor.Motivo;
    }
    // No answer to the ping gives no exception and no text here, as conectar has already told it;
    // the failure state below is set all the same.
    if (!fallo.isEmpty()) EscribirLog("Error en Switch_mode--> " + fallo);
    CerrarConexionBalanza();
    Estado.ErrorComunicacion = 1;
    if (!Estado.DetenerComunicacion) Monitor.Error = true;
    Monitor.Texto = LeerTextoIdioma(Txt::ErrorComunicaciones);
}

// A statement that was cut short is not refused: sent again without their time, it could change that of all
// its tickets.
bool rechazaLaHora(const ServerError& error) {
    constexpr int interrumpida = 1317, plazo = 1969;
    return !error.groupLost() && error.number != interrumpida && error.number != plazo;
}

}  // namespace

void MarcarTiques(const std::function<void(const QString&)>& ejecutar) {
    // The caller's function gets the statement up to "captured=" and must add the value and the
    // condition. Assigning dattim to itself keeps a timestamp column that updates by itself from
    // moving to now. If the server refuses that, the statement goes again without it.
    const auto conHora = [&] { ejecutar("update mbd.htickets set dattim=dattim,captured="); };
    if (!ConexionBalanza.takes(conHora, rechazaLaHora)) ejecutar("update mbd.htickets set captured=");
}

void Switch_mode(int) {
    // The connection is kept only if it is open, has no noted errors, belongs to the address
    // configured now and still answers. The question to the server comes last and is skipped if an
    // earlier test fails.
    if (ConexionBalanza.isOpen() && ConexionBalanza.errors.empty() &&
        servidorConectado == Parametros.IpVektaQN && ConexionBalanza.answers()) {
        Estado.EstadoEnlace = 0;
        return;
    }
    conectarYContar([] {
        if (!conectar(elegirDestino())) return false;
        PonerBalanzaAPunto();
        servidorConectado = Parametros.IpVektaQN;
        return true;
    });
}

void Switch_M(const QString& direccion) {
    // servidorConectado stays empty, so Switch_mode, with an address configured, connects anew
    // instead of keeping this one.
    conectarYContar([&] { return conectar({plainAddress(direccion), "-->", Destino::Dado}); });
}

// Without ping, monitor or preparation: errors go straight to the caller, and EstadoEnlace isn't
// touched.
void ConectarSinPuesta() {
    servidorConectado.clear();
    ConexionBalanza.errors.clear();
    abrir(elegirDestino().host);
}

void CerrarConexionBalanza() {
    ConexionBalanza.close();
    ConexionBalanza.errors.clear();
    // Anything but 0 counts as no connection.
    Estado.EstadoEnlace = 1000;
}

QList<int> MostradoresBalanza() {
    QList<int> mostradores;
    for (const auto fila : ConexionBalanza.query("select code from mbd.counters order by code"))
        mostradores += int(fila[0].whole());
    return mostradores;
}

std::optional<int> PrimerMostrador() {
    const QList<int> mostradores = MostradoresBalanza();
    return mostradores.isEmpty() ? std::nullopt : std::optional(mostradores[0]);
}

QString LeerNombreServidor() {
    if (Parametros.VariasServidoras) return {};
    const QString fichero = FicheroTienda("dns.txt");
    if (!isPlainFile(fichero)) return {};
    const QStringList lineas = readTextLines(fichero);
    // An empty text, also from a blank first line, makes elegirDestino use the configured address.
    return lineas.isEmpty() ? QString() : lineas.first().trimmed();
}
