#pragma once
#include "platform/data/database.h"

// The steps of a send, each on the connection that is open. They tell a failure by Estado.ErrorComunicacion.
void MUE_EnviaDesSec(bool soloCambios);  // counters: always all
void MUE_EnviaClientes(bool soloCambios);
void MUE_EnviaArticuloNW(bool soloCambios);  // articles, and what they refer to
void MUE_EnviaIva(bool soloCambios);         // by themselves: always all
void MUE_EnviaFichas(bool soloCambios);      // beef records, by themselves
void MUE_EnviaDesDPT(bool soloCambios);      // texts of departments and scales: always all
void MUE_Env_Gen(bool soloCambios);          // bar-code formats: always all
void MUE_EnviaVendedor(bool soloCambios);    // connects by itself

// After a send that has tried everything: what waits still, no send can bring to the scale as it is.
void anotarRechazados(const Database& tienda);

// Parts of the article step, in their order.
void enviarFichas(const Database& tienda, bool soloCambios);
void enviarIva(const Database& tienda);
void enviarFamilias(const Database& tienda);
void borrarArticulos(const Database& tienda);
void enviarArticulos(const Database& tienda, bool soloCambios);  // with their keys
