#pragma once
#include "platform/data/database.h"

// A shop can't do without a first family: adds "DPT. 1" where there is none.
void AsegurarFamilia1(const Database& tienda);

// The row of a family that no counter has yet.
Columns FamiliaSinMostrador(const Value& codigo, const QString& nombre);
