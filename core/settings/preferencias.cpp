#include "core/settings/preferencias.h"

#include <fcntl.h>
#include <sys/file.h>

#include "core/state/estado.h"
#include "platform/files/descriptor.h"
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

QString valueIn(const QStringList& lines, const QString& clave, int indice) {
    for (const QString& line : lines)
        if (holds(line, clave, indice)) return line.mid(valueColumn - 1);
    return {};
}

// Lasts until it is closed. It is on the folder, because each change replaces the file.
Descriptor lockPreferences() {
    const QString folder = resolvePath(folderOf(preferencesPath()));
    const int descriptor = openFile(folder, O_RDONLY | O_DIRECTORY);
    if (descriptor >= 0) flock(descriptor, LOCK_EX);
    return {folder, descriptor};
}

}  // namespace

QString LeerPreferencia(const QString& clave, int indice) { return LeerPreferencias(clave, indice).last(); }

QStringList LeerPreferencias(const QString& clave, int ultimo) {
    QStringList lines, values;
    try {
        lines = readPreferences();
    } catch (const FileError&) {
        // As if there were none.
    }
    for (int index = 0; index <= ultimo; ++index) values << valueIn(lines, clave, index);
    return values;
}

void GuardarPreferencia(const QString& clave, int indice, const QString& valor) {
    CambiarPreferencia(clave, indice, [&](const QString&) { return valor; });
}

void CambiarPreferencia(const QString& clave, int indice,
                        const std::function<QString(const QString& antes)>& cambio) {
    try {
        const Descriptor lock = lockPreferences();
        QStringList lines = readPreferences();
        const QString entry =
            leftField(clave, keyWidth) + digits(indice, 2) + cambio(valueIn(lines, clave, indice));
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
