#include "core/handoff/auxiliar.h"

#include <QFile>
#include <QScopeGuard>

#include "core/handoff/peticion.h"
#include "core/log/intentar.h"
#include "core/log/log.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/process/program.h"

namespace {

ProgramResult run(const QString& programName, const QString& requestName, const PeticionAuxiliar& request,
                  const QStringList& arguments = {}) {
    const QString requestPath = besideProgram(requestName);
    const bool wasEnabled = Areas.HabilitarPrincipal(false);
    const auto restore = qScopeGuard([&] {
        QFile::remove(requestPath);
        Areas.HabilitarPrincipal(wasEnabled);
    });
    const QString program = findProgram(besideProgram(programName));
    if (program.isEmpty()) return {.failure = programName + " not found. Can't execute order"};
    try {
        EscribirPeticion(requestName, request);
    } catch (const FileError& error) {
        return {.end = ProgramResult::NotStarted, .failure = error.what()};
    }
    return runProgram({program, arguments});
}

PeticionAuxiliar requestFor(const QString& base, const QString& orden, const QString& argumento) {
    return {base,
            Rutas.RutaParametros,
            orden,
            argumento,
            Parametros.UsuariosActivos,
            UsuarioActual.Nombre,
            UsuarioActual.SeccionUsuario};
}

// Its own log lasts only until its next run.
void logArchiverErrors() {
    if (!isPlainFile(RegistroHistorico())) return;
    IntentarConFicheros([&] {
        for (const QString& line : readTextLines(RegistroHistorico()))
            if (line.startsWith(u"Error")) EscribirLog(u"dupliva: " + line);
    });
}

}  // namespace

bool EjecutarAuxiliar(const QString& orden, const QString& argumento) {
    return EjecutarAuxiliarBase(orden, argumento, Rutas.RutaBaseDatos);
}

bool EjecutarAuxiliarBase(const QString& orden, const QString& argumento, const QString& base) {
    const ProgramResult outcome =
        run("ortalin.exe", PeticionOrtalin, requestFor(base, orden, argumento), {Areas.VentanaDelante()});
    if (!outcome.started()) showMessage(outcome.failure, Icon::Critical);
    // An error that it has met itself it has also told.
    if (outcome.end == ProgramResult::Crashed) {
        EscribirLog(u"ortalin, %1: %2"_qs.arg(orden, outcome.failure));
        showMessage(LeerTextoIdioma(Txt::AuxiliarInterrumpido), Icon::Critical);
    }
    return outcome.ok();
}

Historico EjecutarHistorico(const QString& orden, const QString& argumento) {
    const ProgramResult outcome =
        run("dupliva.exe", PeticionDupliva, requestFor(Rutas.RutaBaseDatos, orden, argumento),
            isUnattended() ? QStringList(SinNadie) : QStringList());
    if (outcome.ok()) return Historico::Hecho;
    if (outcome.end == ProgramResult::Exited) logArchiverErrors();
    EscribirLog(u"dupliva, %1: %2"_qs.arg(orden, outcome.failure));
    return outcome.end == ProgramResult::NotFound ? Historico::NoInstalado : Historico::Incompleto;
}

QString RegistroHistorico() { return besideProgram("registro.txt"); }
