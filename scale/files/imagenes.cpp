/*
 * Sends the shop's pictures to the scales and writes the article pictures' names into the scale's
 * table of items. Both senders hand a visit function to visitarBalanzas, which gets the addresses
 * from the connected scale, pings each one, opens an SSH session and runs the visit inside it. A
 * scale that doesn't answer is skipped and its reason collected; the user sees these reasons
 * together after the round.
 */
#include "scale/files/imagenes.h"

#include <QDir>
#include <QFile>
#include <QHash>
#include <functional>

#include "core/log/log.h"
#include "core/shop/imagenes.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "platform/data/database.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/link/ping.h"
#include "platform/pump/pump.h"
#include "scale/link/conexion.h"
#include "scale/link/motivo.h"
#include "scale/link/transferencias.h"

namespace {

// Where a kind of picture lies, and which rows name it; without a query all of the folder go.
struct Clase {
    Transferencia tipo;
    QString carpeta;
    const char* consulta;
};

// The articles must stay first: EnviarImagenes(true) stops at the first class of another type.
QList<Clase> clases() {
    return {
        {ImagenArticulo, CarpetaImagenes(TipoImagen::Articulo),
         "select imagen from articulo where imagen<>'' order by codigo"},
        {ImagenFamilia, CarpetaImagenes(TipoImagen::Familia),
         "select imagen from fam_code where imagen<>'' order by codi_fam"},
        {ImagenVendedor, CarpetaImagenes(TipoImagen::Vendedor),
         "select imagen from vendedor where imagen<>'' order by codi_vend"},
        {ImagenPublicidad, besideProgram("pictures"), nullptr},
        {ImagenLogo, besideProgram("pictures/logos"), nullptr},
    };
}

// The scale gets the name as the shop writes it, whatever letter case the file has here.
void enviar(Transferencia tipo, const QString& balanza, const QString& carpeta, const QString& nombre) {
    const QString fichero = carpeta + u'/' + nombre;  // on the scale it keeps this letter case
    // Rows may name pictures that aren't on this disk; those are passed over in silence.
    if (!nombre.isEmpty() && isPlainFile(fichero)) TransferirBalanza(tipo, balanza, fichero);
}

QStringList nombresDeClase(const Database& tienda, const Clase& clase, bool todas) {
    // Publicity and logos have no query, so their names come from the folder even when `todas` is
    // false.
    if (todas || !clase.consulta) return QDir(clase.carpeta).entryList({"*.png"}, QDir::Files, QDir::Name);
    QStringList nombres;
    for (Recordset& fila : tienda.query(clase.consulta)) nombres.append(NombreImagen(fila["imagen"].text()));
    // Several rows may share a picture, which needs to be sent only once.
    nombres.removeDuplicates();
    return nombres;
}

class Sesion {
  public:
    // Tied to a scope, so that the session is closed even when a visit throws and before the next
    // scale's is opened.
    explicit Sesion(const QString& balanza) { AbrirSesionSsh(balanza); }
    ~Sesion() { CerrarSesionSsh(); }
    Sesion(const Sesion&) = delete;
};

using Visita = std::function<void(const QString& balanza)>;

// Of each scale that didn't answer, a line that says so.
QStringList visitar(const QString& rotulo, const Visita& visita) {
    const SistemaOcupado ocupado;
    Switch_mode();
    // Switch_mode reports a failed connection through EstadoEnlace and not by its return. The
    // empty list then means no round at all, so no message about silent scales follows.
    if (Estado.EstadoEnlace != 0) return {};
    const ServerRows balanzas =
        ConexionBalanza.query("select ip from mbd.scales where ip<>'' order by counter,number");
    if (balanzas.isEmpty()) return {};
    QStringList mudas;
    const WaitNotice aviso("Starting Transfer...");
    HacerEventos();
    for (const auto fila : balanzas) {
        const QString balanza = fila["ip"].text();
        if (!ComprobarPing(balanza)) {
            mudas += MotivoSinRespuesta(balanza);
            continue;
        }
        // The ping just before has put the scale into the system's ARP table, where its MAC is
        // read. Without a MAC the visit goes on; only the log line is left out.
        const QString mac = ObtenerMacBalanza(balanza);
        if (!mac.isEmpty()) EscribirLog(rotulo + balanza + " MAC:" + mac);
        const Sesion sesion(balanza);
        visita(balanza);
    }
    return mudas;
}

void visitarBalanzas(const QString& rotulo, const Visita& visita) {
    // visitar has returned before the message appears, so its busy mark and its notice are gone
    // while the user reads. An error thrown in the round skips the message.
    const QStringList mudas = visitar(rotulo, visita);
    if (mudas.isEmpty()) return;
    const EsperaAlUsuario espera;  // the command that sent them may go on
    showMessage(mudas.join(u'\n'), Icon::Warning);
}

}  // namespace

void EnviarImagenes(bool carpeta) {
    visitarBalanzas("Maquina:", [&](const QString& balanza) {
        // Opened anew for each scale and closed at the end of its visit.
        const Database tienda = Tienda();
        for (const Clase& clase : clases()) {
            if (carpeta && clase.tipo != ImagenArticulo) break;
            for (const QString& nombre : nombresDeClase(tienda, clase, carpeta))
                enviar(clase.tipo, balanza, clase.carpeta, nombre);
        }
    });
}

void EnviarImagenesArticulos() {
    visitarBalanzas("Carga Imágenes art. Maquina:", [](const QString& balanza) {
        // Most articles have no picture, here and there: only what differs is written.
        QHash<qint64, std::pair<QString, QString>> enEscala;
        // The names that the items have now, by article code: icon first, adimg second, in the
        // order of the pair compared below.
        for (const auto item : ConexionBalanza.query("select code,icon,adimg from mbd.items"))
            enEscala[item["code"].whole()] = {item["icon"].text(), item["adimg"].text()};
        const Database tienda = Tienda();
        for (Recordset& fila : tienda.query("select imagen,imagen2,codigo from articulo where imagen<>'' or "
                                            "imagen2<>'' order by codigo")) {
            const QString imagen = NombreImagen(fila["imagen"].text()),
                          anuncio = NombreImagen(fila["imagen2"].text());
            if (imagen.isEmpty() && anuncio.isEmpty()) continue;  // a blank, as in imported articles
            for (const QString& nombre : {imagen, anuncio})
                enviar(ImagenArticulo, balanza, CarpetaImagenes(TipoImagen::Articulo), nombre);
            // Articles that the scale lacks are not added. For the others both names must match:
            // with icon a.png on both sides but another adimg, the row is written. If one name is
            // empty here, the update clears it there.
            const auto item = enEscala.constFind(fila["codigo"].whole());
            if (item == enEscala.cend() || *item == std::pair(imagen, anuncio)) continue;
            ConexionBalanza.execute("update mbd.items set icon=?,adimg=? where code=?",
                                    {imagen, anuncio, fila["codigo"]});
        }
    });
}

// The test before has made the system look for it.
QString ObtenerMacBalanza(const QString& direccion) {
    QFile tabla("/proc/net/arp");
    if (!tabla.open(QIODevice::ReadOnly)) return {};
    const QString buscada = plainAddress(direccion);
    for (const QString& linea : QString::fromLatin1(tabla.readAll()).split(u'\n')) {
        const QStringList campos = linea.split(u' ', Qt::SkipEmptyParts);  // address, type, flags, MAC
        // The heading line doesn't match the address, and an entry beginning with zeros is one
        // that the system hasn't resolved. value() gives an empty text for missing fields, so a
        // short line does no harm.
        if (campos.value(0) == buscada && !campos.value(3).startsWith(u"00:00:00:00"))
            return campos.value(3).toUpper();
    }
    return {};
}
