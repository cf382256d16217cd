/*
 * Cuts fixed-width lines into named values by a table of places, and works out how long the last
 * line must be to count as whole. readPlaces runs readPlace over the table, and valueOf then picks
 * a value out of the result by its column name. storeFixedLines passes the lines that aren't blank
 * to the caller's store function.
 */
#include "importcontrol/formats/places.h"

#include "importcontrol/layout/values.h"
#include "platform/text/records.h"
#include "platform/text/utf8.h"

Value readPlace(const Place& place, const QString& line) {
    try {
        return place.read(cut(line, place.start, place.width));
    } catch (const BadValue& error) {
        throw BadValue(u"campo %1: %2"_qs.arg(place.column, error.what()));
    }
}

Columns readPlaces(std::span<const Place> places, const QString& line) {
    Columns columns;
    for (const Place& place : places) columns.append({place.column, readPlace(place, line)});
    return columns;
}

Value valueOf(const Columns& columns, const char* name) {
    for (const ColumnValue& column : columns)
        if (qstrcmp(column.name, name) == 0) return column.value;
    // The table lacks the name, which is a slip in the code and not in the line, so this is no
    // BadValue.
    throw std::logic_error(std::string("no place for ") + name);
}

// If the last place is open and starts at column 21, full is 20. Other lines of 24 and 25
// characters then ask for 24, and one with a lone 0 there counts as 23. Without another line, or
// with one shorter than full, only numberEnd is asked.
qsizetype wholeLength(const QStringList& lines, std::span<const Place> places, int numberEnd) {
    const Place& last = places.back();
    const bool isOpen = last.width == toTheEnd;
    const qsizetype full = last.start - 1 + (isOpen ? 0 : last.width);
    // A lone 0 doesn't tell how long other numbers are: mostly at least three digits.
    const auto isZero = [&](const QString& line) { return line.mid(full) == u"0"; };
    qsizetype shortest = toTheEnd;
    for (qsizetype i = 0; i + 1 < lines.size(); ++i)
        if (!isBlank(lines[i])) shortest = std::min(shortest, isZero(lines[i]) ? full + 3 : lines[i].size());
    if (shortest < full || shortest == toTheEnd) return numberEnd;
    // It is whole unless others are filled up with zeros.
    const auto isFilledUp = [&](const QString& line) { return line.size() > full + 1 && line[full] == u'0'; };
    const bool mayBeZero = isZero(lines.last()) && std::ranges::none_of(lines, isFilledUp);
    return isOpen && !mayBeZero ? shortest : full;
}

void storeFixedLines(ImportRun& run, const FileLines& file, qsizetype wholeLength,
                     const std::function<void(const QString&)>& store) {
    run.forEachLine(file, wholeLength, "Linea", [&](const QString& line) {
        if (isBlank(line)) return;
        run.store([&] {
            if (isUtf8(line)) throw BadValue(utf8Refusal);
            store(line);
        });
    });
}
