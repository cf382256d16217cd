/*
 * Logs the end, then leaves through the hook or std::_Exit, which runs no destructors or atexit
 * handlers.
 */
#include "core/start/fin.h"

#include <cstdlib>

#include "core/log/log.h"

void FinalizarPrograma(bool) {
    EscribirLineaLog(" Program Finished ************************************");
    TerminarProceso(0);
}

void TerminarProceso(int estado) {
    if (AlTerminarProceso) AlTerminarProceso(estado);
    std::_Exit(estado);
}
