#pragma once
#include "archiver/traspaso.h"

// One run of `dupliva`: carries out the order that the main program has left in the file `fifo`. A request
// that it refuses is told in a message.
ResultadoHist ProcesarOrdenHistorico(const AvanceHist& avance = doesNothing);
