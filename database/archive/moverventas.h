#pragma once
#include "database/archive/moverows.h"

// moveRows() for a month's tickets together with their totals, between the shop and the month's file.
//
// Equal rows of totals may belong to different tickets, so the tickets of a day decide. If the target has all
// of them, as after a backup was got back, it has their totals too. If it has none of them, each row is
// stored. On any other day, a row is left out if the target had an equal one.
QList<int> MoverVentas(const Schema& de, const Schema& a, const QList<TableRows>& tablas);
