/*
 * Creates the shop's database file with its tables and then brings it to the current format. A
 * database error while the file is made is logged and becomes a FatalError with a text for the
 * user.
 */
#include "database/create/basevacia.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "database/schema/tables.h"
#include "database/upgrade/formato.h"
#include "platform/data/filecare.h"
#include "platform/files/paths.h"

void CrearBaseVacia() {
    try {
        // Thrown inside the try, so an existing file is reported like other database errors.
        if (QFileInfo::exists(resolvePath(Rutas.RutaBaseDatos)))
            throw DatabaseError(DatabaseError::Exists, Rutas.RutaBaseDatos + u" exists already");
        EscribirLog("crea_cliente");
        buildDatabase(Rutas.RutaBaseDatos, CrearTablas);
    } catch (const DatabaseError& error) {
        const QString fault = LeerTextoIdioma(Txt::ErrorAlAbrirBase) + u": " + QString::number(error.number) +
                              u' ' + error.description;
        EscribirLog(fault);
        throw FatalError(fault + u"\r\n" + LeerTextoIdioma(Txt::ProgramaSeCerrara));
    }
    CambiarFormatoBase();
}
