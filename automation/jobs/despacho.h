#pragma once
#include <QString>

#include "automation/commands/resultado.h"

// The jobs that a plug-in program or the launcher's start order asks for, with the rights of the current
// user.

struct RespuestaAccion {
    QString texto;  // three digits, "000" for done; some actions add what they were asked for
    ResultadoTrabajo resultado;
};

// Runs the action of a two-digit code, which its parameters follow. Nobody is asked but in a window that it
// opens. The send of changes may end the program.
RespuestaAccion RealizaAccion(const QString& valor);

// The action of the start order, Estado.CodigoAccion; its result is the exit status.
[[noreturn]] void EjecutarOrdenInicio();

// What that action would have left had it failed.
void DejarFalloDeOrden();
