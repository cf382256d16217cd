#pragma once
#include "database/archive/moverows.h"

// moveRows() for a month's tickets together with their totals, between the shop and the month's file.
//
// Equal totals rows may be those of different tickets, so the tickets of a day decide. Where the target holds
// all of them, after a backup was got back, it has their totals too; where it holds none, each row is stored.
// Of any other day, a row is not stored that the target held in equal words.
QList<int> MoverVentas(const Schema& de, const Schema& a, const QList<TableRows>& tablas);
