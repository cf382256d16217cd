#pragma once
#include <optional>

#include "database/articles/regarticulo.h"
#include "platform/data/database.h"

// The value of `posicion` in a deleted family. The next send removes it from the scales, also when its code
// was given to a new family before, which has a row of its own.
constexpr int FamiliaBorrada = 1525;
// SQL: the live ones. Those from files may have no position.
inline const QString FamiliasVivas = u"posicion is not %1"_qs.arg(FamiliaBorrada);

Recordset FamiliaViva(const Database& shop, int code);
bool ExisteFamilia(const Database& shop, int code);  // a live one
// With a counter it is shown there, at that place.
void AnadirFamilia(const Database& shop, int code, const QString& name, std::optional<int> counter,
                   qint64 place);

// An imported article may name a family that no counter has; it gets one, "FAM. 7".
void addMissingFamily(const Database& shop, const RegArticulo& articulo);
