#pragma once
#include <QString>
#include <stdexcept>

#include "platform/doors/hook.h"

// What jobs need from the windows, as hooks. They begin with what is right where nobody can see a window.
struct PuertasTrabajos {
    Hook<void(const QString& texto)> MostrarProceso = doesNothing;  // the job in progress; empty: it is over
    // Opens an editor and returns when the user has closed it. False: there is none of that name.
    Hook<bool(const QString& ventana)> EditarEn = [](const QString& ventana) -> bool {
        throw std::runtime_error(ventana.toStdString() + ": no hay pantalla");
    };
};
inline PuertasTrabajos PuertasTrabajo;
