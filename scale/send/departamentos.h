#pragma once
#include <QMap>

#include "platform/data/database.h"

// The counters of the scale on which each department lies: all that sell its articles. Off season, when none
// does, those where the scale has it.
using DeDepartamentos = QMap<int, QList<int>>;
DeDepartamentos MostradoresDeDepartamentos(const Database& tienda);
