#pragma once
#include <functional>

#include "platform/data/database.h"

// The shop database in use (Rutas.RutaBaseDatos).

// Waits up to 25 s while another program holds the file; then a FatalError with the words for the user.
Database AbrirBaseDatos(bool soloLectura = false);
// Keeps the shop's file open for several steps that each open it, because the first opening is slow: it reads
// the definitions of all tables. If the file can't be opened now, nothing is kept, and each step handles that
// failure itself.
Database RetenerBaseDatos();

// Tries again for up to 25 s while the error is one that may pass; then throws it.
Database AbrirEsperando(const QString& ruta, const std::function<bool(const DatabaseError&)>& pasara);
inline bool EstaEnUso(const DatabaseError& error) { return error.number == DatabaseError::InUse; }

// How long these two try; tests shorten it.
extern int EsperaBaseDatos;
