#pragma once
#include "importcontrol/runs/run.h"

// Programs of the shop's system that make or prepare its files. Each runs where it is installed; how it ends
// is its own matter.
void runConverters(ImportRun& run);
void runWipeConverter(ImportRun& run);  // before all articles go
