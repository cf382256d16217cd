#pragma once
#include "automation/jobs/encargo.h"

// Jobs that a plug-in or a start order can ask for by their action code, and that no command line runs.

void borrarSeccion(Encargo& encargo);  // the one of its parameter, here and on the scales
void decirCarpetaCopias(Encargo& encargo);
void hacerCopia(Encargo& encargo);
void escribirTotales(Encargo& encargo);  // of the day of its parameter, else of today
void listar(Encargo& encargo);           // "01" to "06"; "05" with three digits for the counter
void exportarCabeceras(Encargo& encargo);

// The send of changes, where it isn't a command's: the retail chain tries it several times, and there and
// for a start order it ends the program, without reply or marker.
void enviarCambiosPedidos();
