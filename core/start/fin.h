#pragma once
#include <functional>

// The orderly end of the program; never returns. `rapido` leaves the shop database uncompacted. The exit
// status is for whoever started the program: 0 unless something failed.
[[noreturn]] void FinalizarPrograma(bool rapido, int estado = 0);

// The end of the process without any of it, for refusals at the start.
[[noreturn]] void TerminarProceso(int estado);

// What ends the process; a test puts a throw in its place.
inline std::function<void(int estado)> AlTerminarProceso;
