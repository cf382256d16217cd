#include "automation/endofday/plantillas.h"

#include "core/shop/basedatos.h"
#include "interchange/marks/exportedrows.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/plantilla.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/subida.h"

namespace {

// One that can't be read may be of any type: tickets wait for it too.
bool toma(const QString& nombre, TipoPlantilla tipo) try {
    const TipoPlantilla suyo = AbrirPlantilla(nombre).plantilla.tipo;
    return suyo == tipo || suyo == TipoPlantilla::CabLin;
} catch (const FalloExportacion&) {
    return true;
}

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    QStringList todas, deCabeceras, deLineas;
    bool faltaSubir = false;
    TandaFtp tanda;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea), nota = exportNote(nombre);
        if (nombre.isEmpty() || todas.contains(nota)) continue;
        todas << nota;
        if (toma(nombre, TipoPlantilla::Cabeceras)) deCabeceras << nota;
        if (toma(nombre, TipoPlantilla::Lineas)) deLineas << nota;

        bool sinSubir = false;
        const auto subir = [&](const QString& fichero) {
            // Files under another name than their template's are fetched from the folder.
            if (fileName(fichero).compare(nombre, Qt::CaseInsensitive) != 0) return true;
            sinSubir = HaFallado(SubirExportacion(fichero, dia, &tanda));
            return !sinSubir;
        };
        const Exportacion hecha =
            ExportarFichero(nombre, dia, Continua, {.entregar = subir, .compartida = true, .hoy = dia});
        if (hecha.fallo) fallidas << nombre;
        if (sinSubir) fallidas << nombre + " (FTP)";
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
        faltaSubir |= sinSubir;
    }
    // By the notes of its tickets the next run knows that a file that grows has to go up again.
    if (faltaSubir) return fallidas;
    markSharedRows(AbrirBaseDatos(), CabeceraExportada, deCabeceras);
    markSharedRows(AbrirBaseDatos(), LineaExportada, deLineas);
    return fallidas;
}
