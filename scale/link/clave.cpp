/*
 * Supplies the scales' password from memory, else from the first line of its file, else from the
 * built-in value, which is then saved. Once found it stays in Parametros, so the file isn't read
 * again.
 */
#include "scale/link/clave.h"

#include "core/log/log.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

constexpr char claveDeFabrica[] = "vorpid";

QString fichero() { return besideProgram("etc/clavebalanza.txt"); }

}  // namespace

QString LeerClaveBalanza() {
    if (!Parametros.ClaveBalanza.isEmpty()) return Parametros.ClaveBalanza;
    if (isPlainFile(fichero())) {
        const QStringList lineas = readTextLines(fichero());
        if (!lineas.isEmpty()) Parametros.ClaveBalanza = lineas.first();
    }
    if (Parametros.ClaveBalanza.isEmpty()) {
        // Set before saving: if the file can't be written, logins still have a password in this
        // run.
        Parametros.ClaveBalanza = claveDeFabrica;
        try {
            GuardarClaveBalanza(claveDeFabrica);
        } catch (const FileError& error) {
            EscribirLog("No se puede guardar la clave de las balanzas: " + error.reason);
        }
    }
    return Parametros.ClaveBalanza;
}

void GuardarClaveBalanza(const QString& clave) {
    makeFolder(folderOf(fichero()));
    replaceTextLines(fichero(), {clave}, true);
    Parametros.ClaveBalanza = clave;
}
