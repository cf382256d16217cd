#pragma once
#include <QString>

#include "platform/doors/hook.h"
#include "platform/text/failure.h"

// What jobs need from the windows, as hooks. They begin with what is right where nobody can see a window.
struct PuertasTrabajos {
    Hook<void(const QString& texto)> MostrarProceso = doesNothing;  // the job in progress; empty: it is over
    // Opens an editor and returns when the user has closed it. False: there is none of that name.
    Hook<bool(const QString& ventana)> EditarEn = [](const QString& ventana) -> bool {
        throw Failure(ventana + ": no hay pantalla");
    };
};
inline PuertasTrabajos PuertasTrabajo;
