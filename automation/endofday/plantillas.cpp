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

// Nobody knows what one that can't be read would take: no ticket waits for it.
TipoPlantilla tipoDe(const QString& nombre) try {
    return AbrirPlantilla(nombre).plantilla.tipo;
} catch (const FalloExportacion&) {
    return TipoPlantilla::Articulos;
}

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    QStringList deCabeceras, deLineas;
    TandaFtp tanda;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea);
        if (nombre.isEmpty()) continue;
        const TipoPlantilla tipo = tipoDe(nombre);
        if (tipo == TipoPlantilla::Cabeceras || tipo == TipoPlantilla::CabLin)
            deCabeceras << exportNote(nombre);
        if (tipo == TipoPlantilla::Lineas || tipo == TipoPlantilla::CabLin) deLineas << exportNote(nombre);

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
    }
    markSharedRows(AbrirBaseDatos(), CabeceraExportada, deCabeceras);
    markSharedRows(AbrirBaseDatos(), LineaExportada, deLineas);
    return fallidas;
}
