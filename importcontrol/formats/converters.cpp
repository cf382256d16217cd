#include "importcontrol/formats/converters.h"

#include <QDateTime>

#include "core/shop/escritor.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/process/program.h"

namespace {

constexpr std::chrono::minutes longest{10};

void turnSpinner() {
    const QChar step = u"|/-\\"[QDateTime::currentMSecsSinceEpoch() / 150 % 4];
    if (std::exchange(EstadoImport.Progreso.Texto, step) != step) VentanasImport.MostrarProgreso();
}

void runIfThere(ImportRun& run, const QString& folder, const QString& name) {
    const QString program = findProgram(resolvePath(folder, name));
    if (program.isEmpty()) return;
    run.settle();
    const auto cancelled = [&] {
        turnSpinner();
        return run.cancelled();
    };
    const ProgramResult result = runProgram({program, {}, folder}, {longest, cancelled});
    if (result.end == ProgramResult::Cancelled) throw RunEnd{ImportDetenida, result.failure};
    if (!result.started() || result.end == ProgramResult::TimedOut) throw FileError(name, result.failure);
    if (!result.ok()) EscribirTraza(name + ": " + result.failure);
}

}  // namespace

void runConverters(ImportRun& run) {
    if (hasMarker("plu.asc") && run.name().contains(u"pemblix.dat", Qt::CaseInsensitive)) {
        EsperarEscritor(besideProgram("plu.asc"), [&] { run.stopIfCancelled(); });
        runIfThere(run, programFolder(), "vendrapix.exe");
    }
    runIfThere(run, programFolder(), "corbix.exe");
    runIfThere(run, programFolder(), "pellor.exe");

    const QString& folder = run.settings.PathFile;
    if (findProgram(resolvePath(folder, "xzlt200.exe")).isEmpty()) return;
    if (run.settings.ActivarLog) EscribirTraza("xzlt200.exe found. Executing");
    removeFile(resolvePath(folder, run.name()));  // what it made the last time
    runIfThere(run, folder, "xzlt200.exe");
    if (run.settings.ActivarLog) EscribirTraza("XZLT200.EXE finished");
}

void runWipeConverter(ImportRun& run) { runIfThere(run, programFolder(), "bnvqrt.exe"); }
