#pragma once
#include "platform/data/database.h"

// A shop can't do without a first family: adds "DPT. 1" where there is none.
void AsegurarFamilia1(const Database& tienda);

// SQL: all families but that one as it was added. Nobody has asked for it, and a scale may have a better one.
inline constexpr const char* FamiliasPedidas =
    "(codi_fam<>1 or posicion is not 0 or [index] is not null or txt_fam is not 'DPT. 1')";

// The row of a family that no counter has yet.
Columns FamiliaSinMostrador(const Value& codigo, const QString& nombre);
