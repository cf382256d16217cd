/*
 * Reads, writes and lists the layout files in the `etc` folder, and answers the editor's question
 * whether a field fits. A file starts with a line of 0 or 1, and each further line that isn't
 * blank describes one field. Reading doesn't stop at a bad line: it notes the first fault in the
 * layout and goes on, so the caller must look at `fault` before using the fields.
 */
#include "importcontrol/layout/layout.h"

#include <QDir>
#include <algorithm>

#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

LayoutField readField(const QString& line) {
    const QStringList items = readWritten(line);
    if (items.size() != 5) throw BadValue("no tiene cinco datos");
    return {items[0], items[1], strictWhole(items[2]), strictWhole(items[3]), strictWhole<qint16>(items[4])};
}

}  // namespace

// Beside a field at columns 7 to 10, a start at 10 is refused and one at 11 is accepted.
bool Layout::hasRoom(int start, int end) const {
    if (start < 1) return false;
    return std::none_of(fields.begin(), fields.end(), [&](const LayoutField& field) {
        const auto holds = [&](int column) { return column >= field.start && column <= field.end; };
        return holds(start) || holds(end);
    });
}

void Layout::add(const LayoutField& field) {
    fields.append(field);
    // Stable, so fields with the same start stay in the order in which they were added.
    std::ranges::stable_sort(fields, {}, &LayoutField::start);
}

QString layoutPath(const QString& folder, const QString& dataFile) {
    return resolvePath(folder, "etc/" + dataFile + ".fia");
}

QStringList dataFilesWithLayout(const QString& folder) {
    QStringList names =
        QDir(resolvePath(folder, "etc")).entryList({"*.fia"}, QDir::Files, QDir::Name | QDir::IgnoreCase);
    // Takes off ".fia". The name filter ignores case, so the ".FIA" that writeLayout uses is found
    // as well.
    for (QString& name : names) name.chop(4);
    return names;
}

Layout readLayout(const QString& path) {
    // With the carriage returns gone, both kinds of line end split alike. A 0x1A alone on the last
    // line leaves it empty, and the loop skips it.
    const QStringList lines = readText(path).remove(u'\r').remove(u'\x1A').split(u'\n');
    const QStringList first = readWritten(lines.first());
    Layout layout{.bothSystems = first.first() == u"1"};
    if (first.size() != 1) layout.fault = "línea 1: debe ser 0 o 1";
    for (qsizetype i = 1; i < lines.size(); ++i) {
        if (isBlank(lines[i])) continue;
        try {
            const LayoutField field = readField(lines[i]);
            // Appended before the columns are checked, so a field with impossible columns stays in
            // the list besides setting the fault. An end one below the start passes as an empty
            // field: 7 to 6 is accepted, 7 to 5 is not.
            layout.fields.append(field);
            if (field.start < 1 || field.end < field.start - 1) throw BadValue("inicio o fin imposibles");
        } catch (const BadValue& error) {
            if (layout.fault.isEmpty()) layout.fault = u"línea %1: %2"_qs.arg(i + 1).arg(error.what());
        }
    }
    return layout;
}

void writeLayout(const QString& folder, const QString& dataFile, const Layout& layout) {
    QStringList lines{layout.bothSystems ? "1" : "0"};
    for (const LayoutField& field : layout.fields)
        lines.append(QStringList{writtenText(field.code), writtenText(field.description),
                                 QString::number(field.start), QString::number(field.end),
                                 QString::number(field.extra)}
                         .join(u','));
    makeFolder(resolvePath(folder, "etc"));
    replaceTextLines(resolvePath(folder, "etc/" + dataFile + ".FIA"), lines);
}
