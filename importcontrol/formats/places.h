#pragma once
#include <span>

#include "importcontrol/runs/run.h"

// A fixed format is a table of places, and a function that stores what one line holds at them.

struct Place {
    const char* column;
    int start, width;
    Value (*read)(const QString& text);  // throws BadValue
};
constexpr int toTheEnd = 1'000'000;

Value readPlace(const Place& place, const QString& line);  // a bad value is told with its column
Columns readPlaces(std::span<const Place> places, const QString& line);
Value valueOf(const Columns& columns, const char* name);

// What the last line must have at least not to have been cut off: its number, and where all others are full,
// as much as these.
qsizetype wholeLength(const QStringList& lines, std::span<const Place> places, int numberEnd);

// Stores each line that isn't blank, whole or not at all.
void storeFixedLines(ImportRun& run, const FileLines& file, qsizetype wholeLength,
                     const std::function<void(const QString&)>& store);
