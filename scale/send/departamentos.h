#pragma once
#include <QMap>

#include "platform/data/database.h"

// The counters of the scale that sell articles of each department in use. One may be sold on several, and has
// its sellers on all of them.
QMap<int, QList<int>> MostradoresQueVenden(const Database& tienda);
