#pragma once
#include "admin/users/derechos.h"

// Who may run a command, from the main window or as a job: one of Derecho, or
enum Permiso {
    Cualquiera = -1,
    SoloAdministrador = -2,
    FamiliasDeTodos = -3,  // DerechoFamilias, and not bound to a counter
    SoloAdministradorSinIcono = -4,
};

// May the current user? A refusal is told.
bool Permitido(int permiso);
