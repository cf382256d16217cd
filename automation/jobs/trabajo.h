#pragma once
#include "automation/jobs/encargo.h"

// The jobs of the command line, one for each start of the program. Never waits for a person: what would be
// asked takes its preset answer and stands in the log.
//
// Ends the program with the job's result as exit status. Returns when there was no command, and after one
// that lets the program go on to its main window.
void ProcesarLineaComandos();

// For the current user. False: it was refused or has thrown, which makes it a failure.
bool RealizarTrabajo(const Trabajo& trabajo, Encargo& encargo);

// The start has failed before the job began: leaves the failure marker that somebody may wait for.
void DejarFalloDeArranque();

// The program runs already in this folder: a command that ends the day, imports or exports leaves word for
// the main window.
void DejarComandoSinHacer();

[[noreturn]] void TerminarTrabajo(ResultadoTrabajo resultado);
