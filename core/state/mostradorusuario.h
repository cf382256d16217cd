#pragma once
#include "core/state/estado.h"
#include "core/state/parametros.h"

// The only counter that the user may see and change; 0: all of them.
inline int MostradorUsuario() { return Parametros.UsuariosActivos ? UsuarioActual.SeccionUsuario : 0; }
