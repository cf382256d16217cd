#pragma once
#include "importcontrol/runs/run.h"

// Imports a file of articles, keys or deletions by its layout. With `replacesAllBut` it deletes all articles
// of the shop that are not in the file, except those with these codes.
void ImportarFicheroArticulos(ImportRun& run, const std::optional<QSet<int>>& replacesAllBut = {});
