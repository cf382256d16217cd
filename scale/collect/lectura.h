#pragma once
#include "platform/link/scaledatabase.h"
#include "scale/collect/tique.h"

// Statements about a group of tickets on the scale.
constexpr int TiquesPorGrupo = 500;  // each costs the waits for the disk of a commit

// The finished tickets behind this id, at most a group, with lines and payments: those that nobody has
// collected, or those that are marked as collected.
enum class Recogido { No, Si };
std::vector<RegTique> LeerGrupo(Recogido recogido, qint64 desde);

// Runs a statement for up to a group of ids. `sql` ends with the column that they are looked for in.
ServerRows ConsultarIds(const QString& sql, const QList<qint64>& ids, const QString& orden = {});
void EjecutarIds(const QString& sql, const QList<qint64>& ids);
