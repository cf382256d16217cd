#pragma once
#include "automation/jobs/encargo.h"

// The actions that import files of the shop's system.

void importarLista(Encargo& encargo);  // the files of its parameter
void importarListaYEnviar(Encargo& encargo);
void importarClientes(Encargo& encargo);
void importarFichas(Encargo& encargo);
void importarGlobalYEnviar(Encargo& encargo);
