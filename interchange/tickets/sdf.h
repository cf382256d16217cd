#pragma once
#include "interchange/templates/resultado.h"

// Appends the pending tickets to `cabtqt.sdf` and their lines to `tiquet.sdf`, beside the program, and marks
// them. The two earlier states of each file stay as `.bak` and `.old`.
Exportacion ExportarTiquetsSdf();
