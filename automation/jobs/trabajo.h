#pragma once
#include "automation/jobs/resultado.h"

// The jobs of the command line, one for each start of the program. Never waits for a person: what would be
// asked takes its preset answer and stands in the log.
//
// Ends the program with the job's result as exit status. Returns when there was no command, and after one
// that lets the program go on to its main window.
void ProcesarLineaComandos();

[[noreturn]] void TerminarTrabajo(ResultadoTrabajo resultado);
