#pragma once
#include <QDate>
#include <optional>

#include "platform/doors/doors.h"

// Makes again, for a past day, what the end of the day gives the shop's system. Both give what the user has
// to be told, if anything, and throw where a file or the shop fails.

// From the day's copy of `totales.dat`; the converters take it.
std::optional<Message> RepetirDiaDesdeFichero(QDate dia);

// From the shop, by the export that its link uses.
std::optional<Message> RepetirDiaDesdeBase(QDate dia);

// The link whose export is of today alone.
bool ExportaRx();
