#pragma once
#include "importcontrol/state/state.h"

// Copies a file that the user has dropped into the work folder and imports it. Nothing: it has no layout.
// FileError for one that would replace a file of the program.
std::optional<ResultadoImport> ImportarSoltado(const QString& ruta);
