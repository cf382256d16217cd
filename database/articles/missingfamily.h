#pragma once
#include "database/articles/regarticulo.h"
#include "platform/data/database.h"

// An imported article may name a family that no counter has; it gets one, "FAM. 7".
void addMissingFamily(const Database& shop, const RegArticulo& articulo);
