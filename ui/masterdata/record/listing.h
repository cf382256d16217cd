#pragma once
#include "core/handoff/auxiliar.h"
#include "platform/forms/inputpause.h"

// Has the auxiliary program print a listing; the window takes no input meanwhile.
inline void printListing(QWidget& window, const QString& order, const QString& argument = {}) {
    const InputPause pause(window);
    EjecutarAuxiliar(order, argument);
}
