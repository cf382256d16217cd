#pragma once
#include "automation/jobs/encargo.h"

// Steps that several jobs share.

void enviarCambios();      // everything that the scales don't have yet
void enviarBaseMaestra();  // all master data

// What may come before a send of all master data, if the shop asks for it: removes articles and pictures from
// the scale, offers its tickets for collection again, and sends the pictures again. False: not all of it was
// done, and the log says why.
bool vaciarBalanza();

// Takes `global.dat` into the shop. What was refused lowers the result.
void importarGlobal(Encargo& encargo);

// A file of the shop's system, by the import control. What it comes to lowers the result, and so does a file
// that a command names and that isn't there.
void importarFichero(Encargo& encargo, const QString& fichero, const QString& copiaDe = {});
void importarFicheros(Encargo& encargo);  // those of its parameter that the office has sent, if any
