#pragma once
#include "auxiliary/start/estado.h"

// A whole run: reads the request, carries out its one order and returns when the user is done with it. Every
// error is logged and told. Without a user nothing waits.
Salida ProcesarOrdenAuxiliar();
