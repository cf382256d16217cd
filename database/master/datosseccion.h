#pragma once
#include <functional>

// What the link to the scales does here.
struct EnlaceBalanzas {
    std::function<void()> IniciarMonitor;
    std::function<void()> EnviarCambios;  // of all kinds
};

// Marks the articles, keys, bar-code formats and other rows of a section deleted, and then sends the changes,
// so that they go from the scales too.
void BorrarDatosSeccion(int seccion, const EnlaceBalanzas& enlace);
