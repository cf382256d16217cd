#pragma once
#include <functional>

// The orderly end of the program; never returns. `rapido` leaves the shop database uncompacted.
[[noreturn]] void FinalizarPrograma(bool rapido);

// The end of the process without any of it, for refusals at the start.
[[noreturn]] void TerminarProceso(int estado);

// What ends the process; a test puts a throw in its place.
inline std::function<void(int estado)> AlTerminarProceso;
