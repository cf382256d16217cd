#pragma once
#include "core/handoff/peticion.h"

// The start of a run. It only reads: the main program is waiting, with the same settings and markers.

// The request, and from it the paths, the user and the N.G.T. folder. FatalError when it is missing or short.
PeticionAuxiliar TomarPeticion();

// The N.G.T. folder is the shop's, also for a month of its history in "S". False: the path names no folder.
[[nodiscard]] bool FijarCarpetaNgt(const QString& rutaBaseDatos);

// The seven settings that matter here. FatalError when the file can't be read.
void LeerParametrosAuxiliar();

// In the language of the launcher of several shops where there is one, else in that of the settings.
void CargarTextosAuxiliar();
