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

// Files of the shop's system, by the import control. What they come to lowers the result. When there is no
// file, the job fails, unless a send follows: that has other changes to send.
enum class TrasImportar { Nada, Envio };
void importarFichero(Encargo& encargo, const QString& fichero, TrasImportar sigue = TrasImportar::Nada,
                     const QString& copiaDe = {});
void importarFicheros(Encargo& encargo, TrasImportar sigue = TrasImportar::Nada);  // those of its parameter
