/*
 * Reads `end_day.ini` as one template name per line, passes over blank lines and gathers the names
 * whose export reports `fallo`; without that file the list is empty.
 */
#include "interchange/endofday/plantillas.h"

#include "interchange/templates/exportar.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea);
        if (!nombre.isEmpty() && ExportarFichero(nombre, dia, Continua).fallo) fallidas << nombre;
    }
    return fallidas;
}
