#pragma once
#include "importcontrol/runs/run.h"

// A file of articles, keys or deletions, read by its layout. `replacesAll`: every article and key goes first,
// but not before layout and file have been read.
void ImportarFicheroArticulos(ImportRun& run, bool replacesAll = false);
