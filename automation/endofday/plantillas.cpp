#include "automation/endofday/plantillas.h"

#include "interchange/templates/exportar.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/subida.h"

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    TandaFtp tanda;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea);
        if (nombre.isEmpty()) continue;
        const auto subir = [&](const QString& fichero) {
            // Files under another name than their template's are fetched from the folder.
            if (fileName(fichero).compare(nombre, Qt::CaseInsensitive) != 0) return true;
            if (!HaFallado(SubirExportacion(fichero, dia, &tanda))) return true;
            fallidas << nombre + " (FTP)";
            return false;
        };
        const Exportacion hecha = ExportarFichero(nombre, dia, Continua, {.entregar = subir, .hoy = dia});
        if (hecha.fallo) fallidas << nombre;
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
    }
    return fallidas;
}
