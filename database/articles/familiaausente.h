#pragma once
#include <optional>

#include "database/articles/regarticulo.h"
#include "platform/data/database.h"

bool ExisteFamilia(const Database& shop, int code);  // on any counter
// With a counter it is shown there, at that place.
void AnadirFamilia(const Database& shop, int code, const QString& name, std::optional<int> counter,
                   qint64 place);

// An imported article may name a family that no counter has; it gets one, "FAM. 7".
void addMissingFamily(const Database& shop, const RegArticulo& articulo);
