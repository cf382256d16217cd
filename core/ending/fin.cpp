#include "core/ending/fin.h"

#include <cstdlib>
#include <thread>

#include "core/log/log.h"
#include "core/shop/compactar.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

// Whatever fails here, the program ends.
void attempt(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        EscribirLog(QString("FinalizarPrograma: ") + error.what());
    }
}

void removeMarker(const char* name) {
    attempt([name] { removeFile(besideProgram(name)); });
}

}  // namespace

void FinalizarPrograma(bool rapido, int estado) {
    Estado.ErrorComunicacion = 1;
    Estado.SistemaLibre = false;
    removeMarker("laststart");
    // Whoever polls for it sees even the shortest run.
    if (hasMarker("tesselrun.txt")) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    removeMarker("tesselrun.txt");
    attempt([] {
        for (const QString& record : Areas.FichasSinGuardar()) EscribirLog("Sin guardar: " + record);
    });
    attempt(Areas.TrabajoInterrumpido);
    attempt(Areas.STOPALL);
    if (!rapido && !Estado.PluginEnCurso) attempt(CompactarBaseDatos);
    EscribirLineaLog(" Program Finished ************************************");
    removeMarker("killtessel");
    TerminarProceso(estado);
}

void TerminarPorError(const FatalError& error) {
    const auto [exit, shown, icon, announced] = error.ending;
    QString text = QString::fromUtf8(error.what());
    if (announced) text += "\r\n" + LeerTextoIdioma(Txt::ProgramaSeCerrara);
    shown ? showMessage(text, icon) : EscribirLog(text);
    if (exit != FatalError::Exit::AtOnce) FinalizarPrograma(exit == FatalError::Exit::Quick, 1);
    attempt(Areas.TrabajoInterrumpido);
    TerminarProceso(1);
}

void TerminarProceso(int estado) {
    AlTerminarProceso(estado);
    std::_Exit(estado);
}
