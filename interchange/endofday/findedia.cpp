/*
 * Closes the trading day in a fixed order: the totals are collected, the display refreshed and the
 * templates exported, and then come the totals file, the backup and the shop's script as far as
 * the argument and the settings ask for them. Each step goes through `paso`, which logs its error
 * and lets the next one run.
 */
#include "interchange/endofday/findedia.h"

#include <QFileInfo>

#include "admin/backup/copias.h"
#include "core/log/log.h"
#include "core/pendientes.h"
#include "core/start/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/endofday/plantillas.h"
#include "platform/files/paths.h"
#include "platform/process/program.h"
#include "scale/link/monitor.h"

namespace {

// A converter of the shop's system, or the folder of the retail chain.
bool alguienLeeTotales() {
    // One converter beside the program is enough; otherwise the link must be on and its folder
    // named.
    for (const char* conversor : {"dovrak1.exe", "dovrak2.exe", "xzlt100.exe"})
        if (!findProgram(besideProgram(conversor)).isEmpty()) return true;
    return Rutas.EnlaceMaj && !Rutas.RutaMaj.isEmpty();
}

}  // namespace

ResultadoFinDeDia QB_FinDeDia(bool lBorrado) {
    const SistemaOcupado ocupado;
    ResultadoFinDeDia resultado;
    std::exception_ptr primerError;
    const auto paso = [&](const char* nombre, const std::function<void()>& trabajo) {
        try {
            trabajo();
        } catch (const std::exception& error) {
            EscribirLog(u"Error en %1: %2"_qs.arg(QLatin1String(nombre), QString::fromUtf8(error.what())));
            // current_exception() keeps the error's own type for the rethrow. Something not
            // derived from std::exception isn't caught and ends the chain.
            if (!primerError) primerError = std::current_exception();
        }
    };
    paso("QB_RecogerTotales", [&] { QB_RecogerTotales(lBorrado); });
    paso("RefrescarGrafico", Areas.RefrescarGrafico);
    paso("ExportarFinDeDia", [&] { resultado.sinExportar = ExportarFinDeDia(); });
    if (lBorrado && alguienLeeTotales())
        paso("EscribirTotalesDat", [] { EscribirTotalesDat(false, {}, {}); });
    if (Parametros.BackupTrasTotales)
        paso("Realizar_Backup", [&] { resultado.sinCopia = Realizar_Backup(false) != CopiaHecha; });
    // Last, because the script isn't waited for: the steps for the totals file and the backup are
    // over when it starts.
    if (lBorrado) paso("end_day.bat", EjecutarEndDay);
    if (primerError) std::rethrow_exception(primerError);
    return resultado;
}

void EjecutarEndDay() {
    const QString fichero = besideProgram("end_day.bat");
    if (!isPlainFile(fichero)) return;
    // A script without execute permission is handed to the shell as an argument, so it can start
    // all the same.
    const ProgramResult resultado = startProgram(QFileInfo(fichero).isExecutable()
                                                     ? ProgramCall{fichero, {}, Rutas.RutaTrabajo}
                                                     : ProgramCall{"/bin/sh", {fichero}, Rutas.RutaTrabajo});
    EscribirLog(resultado.ok() ? QString("Iniciado " + fichero)
                               : QString("No se puede iniciar " + resultado.failure));
}

void KILLSRV() {
    Estado.ErrorComunicacion = 0;
    Estado.DetenerComunicacion = false;
    Monitor.PuedeSalir = true;
    EscribirLog("función KILLSRV...");
    TerminarMonitor();
    Monitor.PuedeDetener = false;
}
