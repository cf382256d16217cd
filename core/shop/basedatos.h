#pragma once
#include <functional>

#include "platform/data/database.h"

// The shop database in use (Rutas.RutaBaseDatos).

// Waits up to 25 s while another program holds the file; then a FatalError with the words for the user.
Database AbrirBaseDatos(bool soloLectura = false);
// Keeps the shop open for a row of steps that each open it, since an opening reads all definitions anew. When
// it can't be opened now, this holds nothing, and each step meets the failure in its own way.
Database RetenerBaseDatos();

void CerrarBaseDatos(Database& base);

// Tries again for up to 25 s while the error is one that may pass; then throws it.
Database AbrirEsperando(const QString& ruta, const std::function<bool(const DatabaseError&)>& pasara);
inline bool EstaEnUso(const DatabaseError& error) { return error.number == DatabaseError::InUse; }

// How long these two try; tests shorten it.
extern int EsperaBaseDatos;
