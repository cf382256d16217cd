#pragma once
#include "importcontrol/runs/run.h"

// A file of articles, keys or deletions, read by its layout. `replacesAllBut`: the articles of a shop become
// those of the file; these codes stay as well.
void ImportarFicheroArticulos(ImportRun& run, const QSet<int>* replacesAllBut = nullptr);
