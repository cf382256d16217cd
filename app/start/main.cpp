#include "app/start/main.h"

#include <QDir>
#include <QFile>
#include <QThread>

#include "admin/backup/copias.h"
#include "admin/purge/purga.h"
#include "admin/users/ficherousuarios.h"
#include "admin/users/usuarios.h"
#include "app/start/arreglos.h"
#include "app/start/instancia.h"
#include "app/start/marcas.h"
#include "automation/commands/definiciones.h"
#include "automation/cycle/ciclo.h"
#include "automation/jobs/despacho.h"
#include "automation/jobs/trabajo.h"
#include "automation/shops/eleccion.h"
#include "automation/shops/ordeninicio.h"
#include "core/convert/conversiones.h"
#include "core/ending/fin.h"
#include "core/handoff/auxiliar.h"
#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/basetrabajo.h"
#include "core/shop/grupos.h"
#include "core/shop/modotextos.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/archive/consultada.h"
#include "database/archive/historico.h"
#include "database/create/basevacia.h"
#include "database/master/familias.h"
#include "database/upgrade/formato.h"
#include "interchange/tickets/zerbal.h"
#include "platform/data/filecare.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/process/program.h"
#include "platform/text/failure.h"

namespace {

QDateTime watchHoursFrom;  // the start, or its login

void nameTheRun() {
    Estado.TextoVersion = "Release " + VersionPrograma();
    Estado.CodigoAccion = "00";
    Rutas.RutaTrabajo = programFolder();
    Rutas.RutaParametros = besideProgram("tesselqn.ini");
    Rutas.RutaBaseDatos = besideProgram("dbasevekta.mdb");
    CargarTextosIdioma();
}

// The outside launcher of several shops decides which one this run serves, and starts this program again.
void handOverToLauncher() {
    const QString launcher = LanzadorTiendas();
    if (!LineaDelPrograma().isEmpty() || launcher.isEmpty() || hasMarker("multistart.ord")) return;
    EscribirLog("Se detecta en MAIN() tesselmulti.exe. Se arranca.");
    if (const ProgramResult result = startProgram({launcher}); !result.ok()) throw Failure(result.failure);
    QThread::msleep(2000);
    TerminarProceso(0);
}

// They are gone after an orderly end.
void leaveStartMarker() {
    if (LineaDelPrograma().isEmpty()) removeFile(besideProgram("tesselrun.txt"));
    placeMarker(besideProgram("laststart"));
}
void leaveRunMarker() { placeMarker(besideProgram("tesselrun.txt")); }

// Files that an installation starts with.
void completeFolder() {
    AsegurarModoTextos();
    if (!hasMarker("servidoraqn.ini")) replaceTextLines(besideProgram("servidoraqn.ini"), {"127.0.0.1"});
    if (!hasMarker("cmdlinevekta.cfg")) EscribirComandosDefecto();
}

// The marks of the daily plug-in run, `autoplugin.yymmdd`, count for their day only.
void removeOldPluginMarks() {
    constexpr int length = 17, dateLength = 6;
    const int today = QDate::currentDate().toString("yyMMdd").toInt();
    const QDir folder(resolvePath(besideProgram("etc")));
    for (const QString& name : folder.entryList({"autoplugin.*"}, QDir::Files)) {
        bool isDate = false;
        const int day = name.right(dateLength).toInt(&isDate);
        if (name.size() == length && isDate && day < today) QFile::remove(folder.filePath(name));
    }
}

void chooseShop() {
    Check_Multi();
    Estado.ContadorCiclo = 1;
}

// Those of a first run. Users outlive a lost settings file.
void makeFirstUsers() {
    if (Rutas.RutaParametros.isEmpty() || (Estado.ModoMultitienda && Estado.NumeroTienda == 0)) return;
    if (!isPlainFile(Rutas.RutaParametros) && !HayFicheroUsuarios()) CrearUsuariosDefecto();
}

void readSettings() {
    if (EsTransferencia(LineaDelPrograma())) {
        ProcesarLineaComandos();
    } else {
        Crea_fichero_ini();
        ComprobarUsuarioDeOrden();
    }
}

bool hasShop() { return !Estado.ModoMultitienda || !Rutas.RutaBaseDatos.isEmpty(); }

// A database laid beside the shop's takes its place when there is none, else it goes.
QString spareDatabase() { return folderOf(Rutas.RutaBaseDatos) + "/new.dbasevekta.mdb"; }

void removeSpareDatabase() {
    if (hasShop() && isPlainFile(Rutas.RutaBaseDatos)) deleteDatabase(spareDatabase());
}

void makeDatabase() {
    if (!hasShop() || isPlainFile(Rutas.RutaBaseDatos)) return;
    // Its disk may not be mounted: a new shop would hide the real one.
    if (const QFileInfo link(resolvePath(Rutas.RutaBaseDatos)); link.isSymLink())
        throw FatalError(u"%1: %2 -> %3"_qs.arg(LeerTextoIdioma(Txt::ErrorAlAbrirBase), link.filePath(),
                                                link.symLinkTarget()));
    if (isPlainFile(spareDatabase())) return replaceDatabase(spareDatabase(), Rutas.RutaBaseDatos);
    Areas.AvisarBaseNueva(true);
    if (!Estado.ModoMultitienda || Estado.NumeroTienda != 0) {
        EscribirLog(u"Creación Base General. Tienda:%1 Nombre:%2"_qs.arg(Estado.NumeroTienda)
                        .arg(Rutas.RutaBaseDatos));
        CrearBaseVacia();
    }
    Areas.AvisarBaseNueva(false);
}

void upgradeDatabase() {
    if (!hasShop()) return;
    EscribirLog("Se revisa si necesario Actualizar: " + Rutas.RutaBaseDatos);
    CambiarFormatoBase();
    Areas.GuardarPrimerMostrador();
    for (const char* file : {"lunabe.cfg", "asigfam.cfg"})
        if (hasMarker(file)) ImportarAsignacionFamilias(file);
    if (!hasMarker("soloformato")) return;
    removeFile(besideProgram("soloformato"));
    if (Estado.TrabajoSinTerminar)
        throw FatalError("soloformato: el trabajo pedido no se ha hecho",
                         {.exit = FatalError::Exit::InOrder, .shown = false});
    FinalizarPrograma(false);
}

Historico archive() {
    const WaitNotice notice("Volcado a Histórico...");
    return EjecutarHistorico("procTotalHistorico", "");
}

// A shop that has the folder of its months means to keep its sales: its installation has lost the archiver.
void purgeWithoutArchiver(QDate last) {
    if (const QFileInfo months(CarpetaHistorico()); months.exists() || months.isSymLink())
        return EscribirLog("Falta dupliva y existe " + months.filePath() + ": no se borran ventas antiguas");
    BorrarTotales({.desde = QDate(1980, 1, 1), .hasta = last});
}

// No delivery looks into the archive. Told beforehand, so that no kill leaves it untold.
void tellUndelivered(QDate last) {
    try {
        if (const QString tickets = TiquetsSinEntregar(PrimerDiaHistorico, last); !tickets.isEmpty())
            EscribirLog("Tiquets que se van a archivar sin que su fichero se haya entregado: " + tickets);
    } catch (const DatabaseError& error) {
        EscribirLog("TiquetsSinEntregar: " + error.description);  // the start goes on, to get a backup back
    }
}

// What could not be archived is not purged either.
void archiveAndPurge() {
    if (!LineaDelPrograma().isEmpty() || hasMarker("nover1.txt") || !hasShop()) return;
    if (Parametros.DiasTotales > 0) {
        const QDate last = QDate::currentDate().addDays(-Parametros.DiasTotales);
        tellUndelivered(last);
        const Historico archived = archive();
        if (archived == Historico::Hecho)
            BorrarTotales({.desde = PrimerDiaHistorico, .hasta = last, .sinArchivadas = true});
        if (archived == Historico::NoInstalado) purgeWithoutArchiver(last);
    }
    if (Parametros.DiasBackup > 0) Borrar_Copias(Parametros.DiasBackup);
}

void runStartOrder() {
    if (Estado.CodigoAccion != "00") EjecutarOrdenInicio();
}

void mendData() {
    if (!hasShop()) return;
    AgregarFamilia1();
    AdaptarFamilias();
    PartirDescripciones();
}

void runCommandLine() {
    ProcesarLineaComandos();
    Estado.TrabajoSinTerminar = false;
}

void logIn() {
    // The start order has named the user.
    if (Estado.ModoMultitienda && LineaDelPrograma().isEmpty()) return;
    UsuarioActual = {};
    if (!Estado.ModoMultitienda) Estado.MarcaFinTbal = 1;
    if (!Parametros.UsuariosActivos || Parametros.IconificarInicio) return;
    if (Parametros.RecepcionContinua && !Areas.HayPrincipal) return;  // the cycle needs no user
    const AttendanceScope asked(Attendance::Person);
    const bool accepted = Areas.PedirLogin();
    watchHoursFrom = QDateTime::currentDateTime();
    if (accepted) return;
    removeFile(besideProgram("tesselrun.txt"));
    TerminarProceso(0);
}

void markExportedTickets() {
    if (!hasMarker("marcaTqt.txt")) return;
    MarcarTiquetsExportados();
    removeFile(besideProgram("marcaTqt.txt"));
}

void openMainWindow() { Areas.MostrarPrincipal(); }

void startCycle() { IniciarCiclo(watchHoursFrom); }

// A shop that runs by itself is started by a service, not by someone who would close a message box.
bool nobodyWatches() {
    return Estado.TrabajoSinTerminar || (Parametros.RecepcionContinua && Estado.CodigoAccion == "00");
}

// The start of the program, a list of steps in this order. Each works on a folder that an earlier run left in
// the middle of anything.
struct PasoArranque {
    const char* nombre;
    void (*hacer)();
    bool prescindible = false;  // a failure stands in the log and the start goes on
};

constexpr PasoArranque pasos[] = {
    {"previous instance", ComprobarInstanciaPrevia},
    {"names and paths", nameTheRun},
    {"switches", LeerMarcas},
    {"log", AbrirLog},
    {"start marker", leaveStartMarker, true},
    {"folder", completeFolder, true},
    {"launcher", handOverToLauncher},
    {"run marker", leaveRunMarker, true},
    {"work database", CrearBaseTrabajo, true},
    {"month on view", ConsultarTienda, true},
    {"plug-in marks", removeOldPluginMarks, true},
    {"shop", chooseShop},
    {"exchange folder", LeerRutaMaj},
    {"users", makeFirstUsers},
    {"settings", readSettings},
    {"database", makeDatabase},
    {"format", upgradeDatabase},
    {"replaced database", removeSpareDatabase, true},
    {"old data", archiveAndPurge},
    {"start order", runStartOrder},
    {"mends", mendData},
    {"command line", runCommandLine},
    {"login", logIn},
    {"exported tickets", markExportedTickets},
    {"main window", openMainWindow},
    {"automatic cycle", startCycle},
};

}  // namespace

void Main() {
    const SistemaOcupado busy;
    watchHoursFrom = QDateTime::currentDateTime();
    const auto order = LeerOrdenInicio();
    Estado.TrabajoSinTerminar = order ? order->pideTrabajo() : !LineaDelPrograma().isEmpty();
    for (const PasoArranque& paso : pasos) {
        const AttendanceScope scope(nobodyWatches() ? Attendance::Nobody : Attendance::Person);
        try {
            paso.hacer();
        } catch (const FatalError& error) {
            if (Estado.TrabajoSinTerminar) DejarFalloDeArranque();
            TerminarPorError(error);
        } catch (const std::exception& error) {
            const QString text = QString(paso.nombre) + ": " + error.what();
            EscribirLog(text);
            if (paso.prescindible) continue;
            if (Estado.TrabajoSinTerminar) DejarFalloDeArranque();
            showMessage(text, Icon::Critical);
            TerminarProceso(1);
        }
    }
}
