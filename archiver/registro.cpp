/*
 * Keeps the text log of an archiving run, line by line, in a file that ReiniciarRegistro removes
 * beforehand.
 */
#include "archiver/registro.h"

#include "core/handoff/auxiliar.h"
#include "platform/doors/doors.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

void ReiniciarRegistro() { removeFile(RegistroHistorico()); }

void RegistrarTabla(const QString& seleccion, qint64 filas) {
    appendTextLine(RegistroHistorico(), seleccion);
    // An empty table leaves its selection without a count.
    if (filas > 0) appendTextLine(RegistroHistorico(), u"número de registros:" + digits(filas, 6));
}

void RegistrarError(const QString& donde, const QString& causa) {
    const QString linea = u"Error en %1: %2"_qs.arg(donde, causa);
    writeLog(linea);
    // Callers are already dealing with a failure, so a FileError ends here instead of taking the
    // place of theirs.
    try {
        appendTextLine(RegistroHistorico(), linea);
    } catch (const FileError& error) {
        writeLog(error.what());
    }
}
