#pragma once
#include <QString>

// What a ticket's bar code is made of.
struct DatosCodigoBarras {
    int typtic = 0;      // chooses the format
    int balanza = 0;     // N
    int seccion = 0;     // Y
    int nume = 0;        // T
    int vended = 0;      // V
    double importe = 0;  // I
};

// The 13-digit code by the shop's bar-code format, or nothing when the format doesn't give one. `articulo`:
// code of the ticket's first line. DatabaseError when the shop database can't be read.
QString GenerarCodigoBarras(const DatosCodigoBarras& datos, int articulo);
