/*
 * Chooses the database that the ticket query reads. The presence of `ht.txt` is the only state,
 * looked up at each call, so a diversion outlives the program's run until the file is removed.
 */
#include "database/archive/consultada.h"

#include "core/state/estado.h"
#include "platform/files/pathlines.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"

namespace {

QString desvio() { return besideProgram("ht.txt"); }

}  // namespace

QString BaseConsultada() {
    if (!HayDesvioConsulta()) return Rutas.RutaBaseDatos;
    // An empty file gives an empty string here and ends in the same exception as a blank first
    // line, not in a silent return to the shop.
    const QString ruta = readTextLines(desvio()).value(0).trimmed();
    if (ruta.isEmpty()) throw Failure("ht.txt no nombra ninguna base de datos");
    return resolvePath(ruta);
}

bool HayDesvioConsulta() { return isPlainFile(desvio()); }
void DesviarConsulta(const QString& fichero) { replacePathLines(desvio(), {fichero}); }
void ConsultarTienda() { removeFile(desvio()); }
