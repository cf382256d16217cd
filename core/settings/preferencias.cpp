/*
 * Keeps small remembered values in a text file of fixed columns: ten for the key, two for the
 * index, then the value. Reading and saving both find their line through holds(), and both start a
 * file without lines from the same two defaults.
 */
#include "core/settings/preferencias.h"

#include "platform/files/changelines.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// Columns count from 1: in `TECLAS    0100056` the key is `TECLAS`, the index 01 and the value
// `00056`.
constexpr int keyWidth = 10, valueColumn = 13;

QString preferencesPath() { return besideProgram("etc/preferencias.ini"); }

bool holds(const QString& line, const QString& key, int index) {
    return line.size() >= valueColumn &&
           leftField(line, keyWidth).compare(leftField(key, keyWidth), Qt::CaseInsensitive) == 0 &&
           leadingNumber(cut(line, keyWidth + 1, 2)) == index;
}

void beginWithDefaults(QStringList& lines) {
    if (lines.isEmpty()) lines = {"TECLAS    0100056", "CHGPRECIO1010"};
}

}  // namespace

QString LeerPreferencia(const QString& clave, int indice) {
    try {
        if (!isPlainFile(preferencesPath())) changeTextLines(preferencesPath(), beginWithDefaults);
        for (const QString& line : readTextLines(preferencesPath()))
            if (holds(line, clave, indice)) return line.mid(valueColumn - 1);
    } catch (const FileError&) {
        // As if there were none.
    }
    return {};
}

void GuardarPreferencia(const QString& clave, int indice, const QString& valor) {
    const QString entry = leftField(clave, keyWidth) + digits(indice, 2) + valor;
    try {
        changeTextLines(preferencesPath(), [&](QStringList& lines) {
            beginWithDefaults(lines);
            // An entry saved with an empty value is 12 characters long and holds() never finds it;
            // without this step each such save would add another.
            lines.removeIf([](const QString& line) { return line.size() < valueColumn; });
            bool found = false;
            for (QString& line : lines) {
                // The loop runs to the end, so duplicates of the entry all get the new value.
                if (!holds(line, clave, indice)) continue;
                line = entry;
                found = true;
            }
            if (!found) lines.append(entry);
        });
    } catch (const FileError&) {
    }
}
