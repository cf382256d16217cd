#pragma once
#include <QString>
#include <functional>

// What jobs ask of the windows above them. Empty where nobody is there to see one.
struct PuertasTrabajos {
    std::function<void(const QString& texto)> MostrarProceso;  // the job in progress; empty: it is over
    // Opens an editor and returns when the user has closed it. False: there is none of that name.
    std::function<bool(const QString& ventana)> EditarEn;
};
inline PuertasTrabajos PuertasTrabajo;
