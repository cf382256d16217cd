#pragma once
#include "core/state/estado.h"

// What a send carries. Sellers go with every one.
enum TipoEnvio {
    EnvioTodo = 0,
    EnvioVendedores = 1,  // with counters and the texts of departments and scales
    EnvioClientes = 2,
    EnvioIva = 3,  // VAT types, beef records and countries travel with the articles
    EnvioCodigosBarras = 4,
    EnvioFichas = 5,
    EnvioArticulos = 7,  // with families, VAT types, nutrition records and keys
};

// The one entry for sends to the scale in use: everything, or only what changed since it was last sent.
// Afterwards Estado.ErrorComunicacion tells: 1 when anything failed or was stopped. What did not arrive waits
// for the next send of changes. The second argument is not read.
void EnviarDatosBalanza(bool soloCambios, int, int tipo);

// Whatever makes the scales differ from what is marked as sent calls this before, such as an erase there or
// an older copy of the shop: all of it is to be sent again.
void OlvidarEnviado(const QString& base = Rutas.RutaBaseDatos);
