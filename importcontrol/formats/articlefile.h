#pragma once
#include "importcontrol/runs/run.h"

// Told of a file that should replace all articles.
inline constexpr char mayLackLines[] =
    "le falta una parte o el fin de la última línea: no se quita ningún artículo. Quien escribe el fichero"
    " debe terminar también esa línea";

// Imports a file of articles, keys or deletions by its layout. With `replacesAllBut` it deletes all articles
// of the shop that are not in the file, except those with these codes.
void ImportarFicheroArticulos(ImportRun& run, const std::optional<QSet<int>>& replacesAllBut = {});
