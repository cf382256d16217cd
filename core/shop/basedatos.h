#pragma once
#include "platform/data/database.h"

// The shop database in use (Rutas.RutaBaseDatos).

// Waits up to 25 s while another program holds the file; then tells the user and ends the program. So it
// always returns an open database.
Database AbrirBaseDatos(bool soloLectura = false);
void CerrarBaseDatos(Database& base);

// How long AbrirBaseDatos tries; tests shorten it.
inline int EsperaBaseDatos = 25000;
