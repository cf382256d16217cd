#include "automation/cycle/pasos.h"

#include <QDir>
#include <QFileInfo>

#include "admin/backup/copias.h"
#include "automation/cycle/captura.h"
#include "automation/endofday/findedia.h"
#include "automation/endofday/plantillas.h"
#include "core/log/log.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "interchange/systems/balcorvane.h"
#include "interchange/systems/tiquetsrx.h"
#include "interchange/systems/zerbal.h"
#include "interchange/tickets/zerbal.h"
#include "langqn/txt/cycle.h"
#include "platform/doors/unattended.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/giveup.h"
#include "platform/process/program.h"
#include "platform/text/failure.h"
#include "scale/capture/capturas.h"
#include "scale/files/ftp.h"
#include "scale/link/monitor.h"
#include "scale/send/enviar.h"

namespace {

// A step fails by throwing.
struct Paso {
    Caption nombre;
    bool (*cuando)();
    std::function<void()> hacer;
};

struct Fallo {
    QString paso, causa;
};

QList<Fallo> ejecutar(const std::vector<Paso>& pasos) {
    QList<Fallo> fallos;
    for (const Paso& paso : pasos) {
        if (Estado.PasadaDetenida()) break;
        if (!paso.cuando()) continue;
        Estado.ErrorComunicacion = 0;
        Estado.DetenerComunicacion = false;
        const QString nombre = paso.nombre.text();
        if (const auto causa = runUnattended(nombre, paso.hacer)) fallos.append({nombre, *causa});
        giveUpWaits(false);  // a stop button may have set it; a stopped pass begins no other step
    }
    return fallos;
}

void exigir(bool hecho, const QString& causa = LeerTextoIdioma(Txt::VerRegistro)) {
    if (!hecho && !Estado.PasadaDetenida()) throw Failure(causa);
}

// Exchanges with the scales tell their failure by a flag.
void exigirBalanza(bool completo = true) {
    exigir(completo && Estado.ErrorComunicacion == 0,
           Monitor.Motivo.isEmpty() ? LeerTextoIdioma(Txt::ErrorComunicaciones) : Monitor.Motivo);
}

bool siempre() { return true; }
bool enlazada() { return Parametros.EnlaceZerbal; }
bool conServidor() { return enlazada() && HayCuentaFtp(); }
bool raro() { return enlazada() && hasMarker("raro"); }

// The settings may leave the user's changes to the next send that somebody asks for.
bool enviaCambios() { return !Parametros.EnlaceZerbal || Parametros.EnvioDirectoAscii; }

bool conEnvio() { return Parametros.EnvioContinuo || HayCambios(Cambios::Admisibles); }
bool conTiquets() { return enlazada() && Parametros.ZerbalDejarTiquets && !Marcas.ModoPirvel; }
bool conCorvane() { return Marcas.EnlaceCorvane; }

// --- A pass ---

void borrarOrdenes(qint64 menoresDe) {
    for (const char* nombre : {"orden.dat", "ordtec.dat"})
        if (const QString orden = besideProgram(nombre); QFileInfo(orden).size() < menoresDe)
            removeFile(orden);
}

void conectar() {
    const bool conectado = ConectarFtpConfigurado();
    exigir(conectado || !enlazada(), FalloFtp());
}

void absorber() {
    AbsorberDatosBalanza();
    exigirBalanza();
}

void importar() {
    if (conCorvane() && !raro())
        return exigir(ImportarBalCorvane(ImportaBalCorvane::Ciclo) != ResultadoGlobalDat::Interrumpido);
    exigir(ZB_ImportaFicheros() != BalanceImport::Fallido);
    exigirBalanza();
}

void enviarTodo() {
    EnviarDatosBalanza(false, 0, EnvioTodo);
    exigirBalanza();
}

void enviarCambios() {
    AnotarIntento();
    EnviarDatosBalanza(true, 0, EnvioTodo);
    exigirBalanza();
}

void iniciarMemoria() {
    static bool avisado = false;
    const QFileInfo guion(besideProgram("memoria.vbe"));
    if (!guion.isFile()) return;
    if (guion.isExecutable()) {
        const ProgramResult resultado = startProgram({guion.filePath(), {}, Rutas.RutaTrabajo});
        exigir(resultado.ok(), resultado.failure);
    } else if (!std::exchange(avisado, true)) {
        EscribirLog("memoria.vbe no es ejecutable: no se inicia");
    }
}

template <bool esperar>
void recoger() {
    QB_RecogerTotales(false, esperar);
    exigirBalanza(!Monitor.QuedanTiques);
}

void exportarRx() { exigir(ExportarTiquetsRx(false, {})); }

void entregarTiquets() {
    Ventana.LblGA = QTime::currentTime().toString(u"HH:mm:ss ") + LeerTextoIdioma(Txt::EnviandoTiquets);
    if (conCorvane())
        exportarRx();
    else if (Parametros.UsarWeylo)
        exigir(Zerbal_EnviaTiquetsPendientes());
    Ventana.LblGA = LeerTextoIdioma(Txt::EnvioTiquetsFinalizado);
}

// --- The end of day ---

bool sinCarpetaDeCopias() { return Parametros.RutaBackup.trimmed().isEmpty(); }

void copiar() {
    if (sinCarpetaDeCopias()) return EscribirLog("No hay carpeta de copias de seguridad: no se hace copia");
    exigir(Realizar_Backup(false) == CopiaHecha);
}

// Without a server the shop's system fetches the tickets here, and gets a day for it.
void vaciarExporta() {
    QDir carpeta(besideProgram("exporta"));
    const QDateTime ayer = QDateTime::currentDateTime().addDays(-1);
    const bool todos = HayCuentaFtp();
    QStringList quedan;
    for (const QFileInfo& fichero : carpeta.entryInfoList(QDir::Files)) {
        if (!todos && fichero.lastModified() > ayer) continue;
        const QString nombre = fichero.fileName();
        if (!carpeta.remove(nombre) && carpeta.exists(nombre)) quedan << nombre;
    }
    exigir(quedan.isEmpty(), "no se puede borrar " + quedan.join(", "));
}

}  // namespace

QStringList HacerPasada() {
    static const std::vector<Paso> pasos{
        {"FTP", HayCuentaFtp, conectar},
        {"orden.dat", enlazada, [] { borrarOrdenes(20); }},
        {"FTP", conServidor, TraerFicherosTienda},
        {Txt::PasoCaptura, raro, absorber},
        {Txt::PasoImportacion, enlazada, importar},
        {Txt::PasoEnvio, raro, enviarTodo},
        {"memoria.vbe", enlazada, iniciarMemoria},
        {"orden.dat", enlazada, [] { borrarOrdenes(std::numeric_limits<qint64>::max()); }},
        {Txt::PasoRecogida, siempre, recoger<false>},
        {Txt::PasoEnvio, conEnvio, enviarCambios},
        {Txt::PasoTiquets, conTiquets, entregarTiquets},
    };
    QStringList textos;
    for (const auto& [paso, causa] : ejecutar(pasos)) textos << paso + ": " + causa;
    return textos;
}

QStringList HacerFinDeDia(QDate dia) {
    QStringList fallidos;
    const auto conBorrado = [&] {
        fallidos << PasosFinDeDia(true, dia).fallidos;
        if (sinCarpetaDeCopias()) fallidos.removeAll(LeerTextoIdioma(Txt::CopiasSeguridad));
        exigirBalanza(!Monitor.QuedanTiques);
    };
    std::vector<Paso> pasos{
        {Txt::PasoRecogida, siempre, recoger<true>},
        {Txt::CopiasSeguridad, siempre, copiar},
        {"end_day.ini", siempre, [&] { fallidos << ExportarFinDeDia(false, dia); }},
        {"end_day.bat", siempre, [] { exigir(EjecutarEndDay()); }},
        {"exporta", siempre, vaciarExporta},
    };
    if (hasMarker("borrartotales.txt"))
        pasos = {{Txt::PasoRecogida, siempre, conBorrado}};
    else
        AvisarSinBorrado("no existe borrartotales.txt");
    pasos.push_back({Txt::PasoTiquets, conCorvane, exportarRx});
    QStringList nombres;
    for (const Fallo& fallo : ejecutar(pasos)) nombres << fallo.paso;
    return nombres + fallidos;
}

// A shop that can't be read now is asked again.
bool HayCambios(Cambios cuales) {
    bool hay = false;
    if (enviaCambios()) runUnattended("HayPorEnviar", [&] { hay = HayPorEnviar(cuales); });
    return hay;
}

Cambios CambiosSinCiclo() {
    const bool solos =
        Parametros.RecepcionContinua && !Estado.CicloDetenido && (Parametros.EnvioContinuo || enviaCambios());
    return solos ? Cambios::Intentados : Cambios::Todos;
}

void EnviarCambios() { ejecutar({{Txt::PasoEnvio, siempre, enviarCambios}}); }
