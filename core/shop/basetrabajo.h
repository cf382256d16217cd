#pragma once
#include "platform/data/database.h"

// The work folders beside the program, the work database `dirtmpvekta\tmp.mdb`, new and empty for the
// companion programs, and import and export templates that were dropped beside the program moved to `etc`.
void CrearBaseTrabajo();

// For a companion program: the work database as it is, made without tables when there is none.
Database AbrirBaseTrabajo();
// Makes one of the tables that CrearBaseTrabajo() gives it, unless it is there.
void AsegurarTablaTrabajo(const Database& trabajo, const QString& nombre);
