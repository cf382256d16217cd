#pragma once
#include "platform/doors/hook.h"

// What this needs from the connection to the scales, whose folder it may not include.
struct EnlaceBalanzas {
    Hook<void()> IniciarMonitor;
    Hook<void()> EnviarCambios;  // of all kinds
};

// Marks the articles, keys, bar-code formats and other rows of a section deleted, and then sends the changes,
// so that they go from the scales too.
void BorrarDatosSeccion(int seccion, const EnlaceBalanzas& enlace);
