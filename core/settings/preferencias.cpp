#include "core/settings/preferencias.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int keyWidth = 10, valueColumn = 13;

QString preferencesPath() { return besideProgram("etc/preferencias.ini"); }

bool holds(const QString& line, const QString& key, int index) {
    return line.size() >= valueColumn &&
           leftField(line, keyWidth).compare(leftField(key, keyWidth), Qt::CaseInsensitive) == 0 &&
           leadingNumber(cut(line, keyWidth + 1, 2)) == index;
}

void CrearPreferencias() {
    if (!isPlainFile(preferencesPath()))
        replaceTextLines(preferencesPath(), {"TECLAS    0100056", "CHGPRECIO1010"});
}

QStringList readPreferences() {
    CrearPreferencias();
    return readTextLines(preferencesPath());
}

}  // namespace

QString LeerPreferencia(const QString& clave, int indice) {
    try {
        for (const QString& line : readPreferences())
            if (holds(line, clave, indice)) return line.mid(valueColumn - 1);
    } catch (const FileError&) {
    }
    return {};
}

void GuardarPreferencia(const QString& clave, int indice, const QString& valor) {
    try {
        const QString entry = leftField(clave, keyWidth) + digits(indice, 2) + valor;
        QStringList lines = readPreferences();
        lines.removeIf([](const QString& line) { return line.size() < valueColumn; });
        bool found = false;
        for (QString& line : lines) {
            if (!holds(line, clave, indice)) continue;
            line = entry;
            found = true;
        }
        if (!found) lines.append(entry);
        replaceTextLines(preferencesPath(), lines);
    } catch (const FileError&) {
    }
}
