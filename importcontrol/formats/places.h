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

// Lets the run stop before a last line that was cut off: one that ends inside its number, or is shorter than
// the others where these are all full.
void needWholeLastLine(ImportRun& run, const QStringList& lines, std::span<const Place> places,
                       int numberEnd);

// Stores each line that isn't blank, whole or not at all; the first that fails ends the run.
void storeFixedLines(ImportRun& run, const QStringList& lines,
                     const std::function<void(const QString&)>& store);
