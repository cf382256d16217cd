#pragma once
#include <QDate>
#include <QStringList>
#include <stdexcept>

#include "platform/files/paths.h"

// Services that are called and that no area brings yet: each fails with its name. Whoever builds one deletes
// it here and includes its own header where it is called.

struct ServicioPendiente : std::runtime_error {
    using runtime_error::runtime_error;
};

[[noreturn]] inline void faltaServicio(const std::string& nombre, const std::string& efecto = {}) {
    throw ServicioPendiente(nombre + ": no disponible todavía en esta versión" + efecto);
}

// --- The automatic cycle ---

// Gives the timers their work, and locks what must not run beside it.
inline void IniciarCiclo() { faltaServicio("IniciarCiclo"); }

// --- End of the list: the file goes with its last service ---
