#include "core/handoff/auxiliar.h"

#include <QFile>
#include <QProcess>
#include <QScopeGuard>

#include "core/log/log.h"
#include "core/start/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"

namespace {

struct Outcome {
    bool found = false;
    int exitCode = 0;
    QString failure = {};  // why it didn't run
};

Outcome run(const QString& programName, const QString& requestName, const QStringList& request) {
    const QString requestPath = besideProgram(requestName);
    const bool wasEnabled = Areas.HabilitarPrincipal(false);
    const auto restore = qScopeGuard([&] {
        QFile::remove(requestPath);
        Areas.HabilitarPrincipal(wasEnabled);
    });
    const QString program = findProgram(besideProgram(programName));
    if (program.isEmpty()) return {};
    try {
        replaceTextLines(requestPath, request, true);
    } catch (const FileError& error) {
        return {.found = true, .failure = error.what()};
    }
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.start(program, {});
    while (process.state() != QProcess::NotRunning) HacerEventos();
    if (process.error() == QProcess::FailedToStart)
        return {.found = true, .failure = program + ": " + process.errorString()};
    return {.found = true, .exitCode = process.exitStatus() == QProcess::CrashExit ? -1 : process.exitCode()};
}

QStringList PeticionAuxiliar(const QString& base, const QString& orden, const QString& argumento) {
    return {base,
            Rutas.RutaParametros,
            orden,
            argumento,
            Parametros.UsuariosActivos ? "Y" : "N",
            UsuarioActual.Nombre,
            ' ' + QString::number(UsuarioActual.SeccionUsuario) + ' '};
}

}  // namespace

bool EjecutarAuxiliar(const QString& orden, const QString& argumento) {
    return EjecutarAuxiliarBase(orden, argumento, Rutas.RutaBaseDatos);
}

bool EjecutarAuxiliarBase(const QString& orden, const QString& argumento, const QString& base) {
    const Outcome outcome = run("ortalin.exe", "ortalin.tmp", PeticionAuxiliar(base, orden, argumento));
    const QString failure = outcome.found ? outcome.failure : "ortalin.exe not found. Can't execute order";
    if (!failure.isEmpty()) showMessage(failure, Icon::Critical);
    return failure.isEmpty() && outcome.exitCode == 0;
}

bool EjecutarHistorico(const QString& orden, const QString& argumento) {
    const Outcome outcome =
        run("dupliva.exe", "fifo", PeticionAuxiliar(Rutas.RutaBaseDatos, orden, argumento));
    const bool done = outcome.failure.isEmpty() && outcome.exitCode == 0;
    if (!done) EscribirLog(u"dupliva, %1: %2 %3"_qs.arg(orden).arg(outcome.exitCode).arg(outcome.failure));
    return done;
}
