#pragma once
#include "core/state/estado.h"

// What a send carries. Sellers go with every one.
enum TipoEnvio {
    EnvioTodo = 0,
    EnvioVendedores = 1,  // with counters and the texts of departments and scales
    EnvioClientes = 2,
    EnvioIva = 3,
    EnvioCodigosBarras = 4,
    EnvioFichas = 5,     // beef records
    EnvioArticulos = 7,  // with families, VAT types, beef records and keys
};

// All sends begin here. Sends everything to the scale in use, or only what has changed since it was last
// sent. Afterwards Estado.ErrorComunicacion is 1 when anything failed or was stopped. What did not arrive
// waits for the next send of changes. The second argument is not read.
void EnviarDatosBalanza(bool soloCambios, int, int tipo);

// Changes that the scales lack: those that no send has been tried with, these and all others that one can
// bring there, those that one has been tried with in vain, and all.
enum class Cambios { Nuevos, Admisibles, Intentados, Todos };
bool HayPorEnviar(Cambios cuales);  // may be asked all the time

// The send that follows is tried with all that waits.
void AnotarIntento();

// Marks everything to be sent again. Call it before you do anything after which the scales no longer have
// what is marked as sent: erasing them, or getting an older copy of the shop back.
void OlvidarEnviado(const QString& base = Rutas.RutaBaseDatos);
