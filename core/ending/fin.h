#pragma once
#include "core/state/fatalerror.h"
#include "platform/doors/hook.h"

// How the main program ends. Only what stands outermost calls this: the start, a window's button, a finished
// job and the closing hour of the automatic cycle. Services throw.

// The orderly end of the program; never returns. `rapido` leaves the shop database uncompacted. The exit
// status is for whoever started the program: 0 unless something failed.
[[noreturn]] void FinalizarPrograma(bool rapido, int estado = 0);

// The end of the process without any of it, for refusals at the start.
[[noreturn]] void TerminarProceso(int estado);

// Tells the error and ends with status 1, in the way that it names.
[[noreturn]] void TerminarPorError(const FatalError& error);

// Comes just before the process ends; a test throws here.
inline Hook<void(int estado)> AlTerminarProceso = doesNothing;
