#pragma once
#include <functional>
#include <optional>

#include "platform/data/error.h"
#include "platform/text/caption.h"

struct MesHistorico {
    Caption rotulo;  // "Marzo - 2026"; the file's name when that is no month's
    QString nombre;  // of its file
};
QList<MesHistorico> MesesHistoricos();  // of the shop in use, by name

// Moves a month's rows back into the shop in use, all but its customers. Each table is moved as a whole or
// not at all, tickets together with their totals. When one fails, the others are moved all the same. Gives
// the last failure; the log has all of them.
using AvanceRestauracion = std::function<void(const QString& tabla, int filas)>;
std::optional<DatabaseError> RestaurarMes(const QString& fichero, const AvanceRestauracion& avance);
