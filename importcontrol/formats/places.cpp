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
    throw std::logic_error(std::string("no place for ") + name);
}

bool areAlike(const QStringList& lines, qsizetype (*measure)(const QString&)) {
    const auto isLikeTheLast = [&](const QString& line) {
        return measure(line) == 0 || measure(line) == measure(lines.last());
    };
    return std::ranges::all_of(lines, isLikeTheLast);
}

qsizetype wholeLength(const QStringList& lines, std::span<const Place> places, int numberEnd) {
    qsizetype shortest = toTheEnd;
    for (qsizetype i = 0; i + 1 < lines.size(); ++i)
        if (!isBlank(lines[i])) shortest = std::min(shortest, lines[i].size());
    const Place& last = places.back();
    const bool isOpen = last.width == toTheEnd;
    const qsizetype full = last.start - 1 + (isOpen ? 0 : last.width);
    if (shortest < full || shortest == toTheEnd) return numberEnd;
    // Numbers at the end have the same length by chance or because they are filled up. A lone 0 is whole
    // unless they are filled up with zeros.
    const bool isZero = lines.last().mid(full) == u"0" && lines.first().mid(full, 1) != u"0";
    const bool lengthCounts = isOpen && !isZero && areAlike(lines.first(lines.size() - 1));
    return lengthCounts ? shortest : std::min(shortest, full + isOpen);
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
