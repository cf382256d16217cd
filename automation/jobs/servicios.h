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

// Files of the shop's system, by the import control; how they went lowers the result. Without any the job
// fails, unless a send follows: what else has changed needn't wait for them.
enum class TrasImportar { Nada, Envio };
void importarFichero(Encargo& encargo, const QString& fichero, TrasImportar sigue = TrasImportar::Nada);
void importarFicheros(Encargo& encargo, TrasImportar sigue = TrasImportar::Nada);  // those of its parameter
