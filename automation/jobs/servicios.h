#pragma once
#include "automation/jobs/encargo.h"

// Steps that several jobs share.

void enviarCambios();      // everything that the scales don't have yet
void enviarBaseMaestra();  // all master data

// Before that, where the shop asks for it: takes articles and pictures off the scale, offers its tickets for
// collection again and sends the pictures anew. False: not all of it was done, the log says why.
bool vaciarBalanza();

// Takes `global.dat` into the shop. What was refused lowers the result.
void importarGlobal(Encargo& encargo);

// A file of the shop's system, by the import control.
void importarFichero(const QString& fichero);
