#include "automation/plugin/buzon.h"

#include <QFile>

#include "automation/jobs/despacho.h"
#include "core/log/log.h"
#include "core/shop/ficheros.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"

namespace {

constexpr int compas = 100, esperaInicio = 7000;  // milliseconds

QString programa() { return findProgram(FicheroTrabajo("tesplugin.exe")); }
QString enBuzon(const char* nombre) { return besideProgram(u"dirtmpvekta/"_qs + nombre); }
bool hay(const char* nombre) { return isPlainFile(enBuzon(nombre)); }

void vaciarBuzon() {
    for (const char* nombre : {"plugincall", "mastercall", "masterend", "stopnowcall"})
        removeFile(enBuzon(nombre));
}

// Empty when there is none. One that can't be taken now waits for the next look, or it would run twice.
QString tomarLlamada() {
    if (!hay("plugincall")) return {};
    try {
        const QString linea = readTextLines(enBuzon("plugincall")).value(0);
        removeFile(enBuzon("plugincall"));
        return linea;
    } catch (const FileError&) {
        return {};
    }
}

}  // namespace

bool HayPlugin() { return !programa().isEmpty(); }

DescripcionPlugin LeerDescripcionPlugin(const QString& linea) {
    constexpr int entradas = 11;
    const QStringList campos = (linea.endsWith(u'#') ? linea.chopped(1) : linea).split(u'#');
    DescripcionPlugin descripcion{campos.value(0), campos.value(1), campos.value(2)};
    for (qsizetype i = 3; i < campos.size() && descripcion.TextoEntrada.size() < entradas; i += 2) {
        descripcion.TextoEntrada.append(campos[i]);
        descripcion.OrdenEntrada.append(campos.value(i + 1));
    }
    return descripcion;
}

FrmHlink::FrmHlink(int milisegundos) {
    makeFolder(besideProgram("dirtmpvekta"));
    QObject::connect(&Tmr1, &QTimer::timeout, [this] { vigilar(); });
    if (HayPlugin()) saludar(milisegundos);
}

FrmHlink::~FrmHlink() { Areas.STOPALL = doesNothing; }

void FrmHlink::saludar(int milisegundos) {
    vaciarBuzon();
    if (!lanzar("TEST")) return;
    pumpFor(milisegundos, [] { return hay("plugincall"); });
    InfoPlugin = LeerDescripcionPlugin(tomarLlamada());
    if (!InfoPlugin.Campo1.isEmpty() && !InfoPlugin.Campo2.isEmpty()) Areas.STOPALL = [this] { STOPALL(); };
}

bool FrmHlink::lanzar(const QString& mensaje) {
    WPlugin(mensaje);
    proceso = startProgram({programa(), {}, Rutas.RutaTrabajo});
    if (proceso.ok()) return true;
    EscribirLog(proceso.failure);
    removeFile(enBuzon("mastercall"));
    return false;
}

void FrmHlink::Start() {
    vaciarBuzon();
    if (!HayPlugin()) EscribirLog("No existe tesplugin.exe");
    Estado.PluginEnCurso = HayPlugin() && lanzar("START#" + digits(NumeroPeticionPlugin, 3));
    if (!Estado.PluginEnCurso) return;
    Tmr1.start(compas);
    pumpFor(esperaInicio, [] { return !Estado.PluginEnCurso || !hay("mastercall"); });
}

void FrmHlink::WPlugin(const QString& dato) {
    QString motivo;
    for (int intentos = 5; intentos > 0; --intentos) {
        try {
            // Anew each time: a reply may have gone out during the pause.
            replaceTextLines(enBuzon("mastercall.tmp"), {dato});
            // Unlike the system's own, this rename replaces no file.
            if (QFile::rename(enBuzon("mastercall.tmp"), enBuzon("mastercall"))) return;
            motivo = "el anterior no se ha recogido";
        } catch (const FileError& error) {
            motivo = error.reason;
        }
        pumpFor(compas);
    }
    EscribirLog("Mensaje al plugin sin entregar: " + dato + " (" + motivo + u')');
}

void FrmHlink::STOPALL() { placeMarker(enBuzon("masterend")); }

void FrmHlink::vigilar() {
    // Asked first: a request that the plug-in wrote just before its end is still served.
    const bool sigue = proceso.stillRuns();
    const QString peticion = atendiendo ? QString() : tomarLlamada();
    // An end of day isn't the plug-in's to stop.
    if (!Estado.CicloEnCurso && hay("stopnowcall")) {
        QFile::remove(enBuzon("stopnowcall"));
        Estado.ErrorComunicacion = 1;
        if (atendiendo) DetenerMonitor();  // else a connection that is just being made would clear the flag
    }
    if (!peticion.isEmpty()) {
        // Outside this tick, because a timer doesn't come again while its handler runs.
        atendiendo = true;
        QTimer::singleShot(0, &Tmr1, [this, peticion] { atender(peticion); });
    } else if (!atendiendo && !sigue) {
        Tmr1.stop();
        NumeroPeticionPlugin = 0;
        Estado.PluginEnCurso = false;
    }
}

void FrmHlink::atender(const QString& peticion) {
    const auto numero = regionalNumber(peticion.left(3));
    const bool valida = peticion.size() > 4 && peticion.indexOf(u'#') == 3 && numero;
    if (valida) NumeroPeticionPlugin = int(roundHalfEven(*numero));
    WPlugin(valida ? RealizaAccion(peticion.mid(4)).texto : "001");
    atendiendo = false;
}
