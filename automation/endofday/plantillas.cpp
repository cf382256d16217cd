#include "automation/endofday/plantillas.h"

#include <algorithm>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "interchange/templates/catalogo.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/nombres.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/subida.h"

namespace {

const QString cabeceras = CabeceraExportada.table, lineas = LineaExportada.table;

struct DeLaLista {
    QString nombre;
    QStringList tablas = {};  // whose rows it marks as exported
    enum { SeReescribe, UnoPorTiquet, Crece } salida = SeReescribe;
};

// One that can't be read marks nothing; its run tells why.
DeLaLista abrir(const QString& nombre) try {
    const Plantilla plantilla = AbrirPlantilla(nombre).plantilla;
    const TipoPlantilla tipo = plantilla.tipo;
    if (tipo == TipoPlantilla::CabLin)
        return {
            nombre, {cabeceras, lineas}, EsPorTiquet(plantilla) ? DeLaLista::UnoPorTiquet : DeLaLista::Crece};
    if (tipo == TipoPlantilla::Cabeceras || tipo == TipoPlantilla::Lineas)
        return {nombre, {CatalogoDe(tipo).tabla}};
    return {nombre};
} catch (const FalloExportacion&) {
    return {nombre};
}

// Of the tickets that are there before the first template: the last one marks for all.
QMap<QString, qint64> ultimasFilas() {
    const QString sql =
        u"select (select max(rowid) from %1),(select max(rowid) from %2)"_qs.arg(cabeceras, lineas);
    QMap<QString, qint64> ultimas;
    for (const Values& filas : Scan(AbrirBaseDatos(), sql))
        ultimas = {{cabeceras, filas[0].whole()}, {lineas, filas[1].whole()}};
    return ultimas;
}

QStringList leerNombres() {
    QStringList nombres;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini")))
        if (const QString nombre = trimBlanks(linea);
            !nombre.isEmpty() && !nombres.contains(nombre, Qt::CaseInsensitive))
            nombres << nombre;
    return nombres;
}

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    QList<DeLaLista> plantillas;
    for (const QString& nombre : leerNombres()) plantillas << abrir(nombre);
    // The same tickets again do no harm in a file that is written anew, but they do in one that grows: after
    // a kill it must not find them pending. So it comes last, and marks them together with what it appends.
    if (Continua) std::ranges::stable_sort(plantillas, {}, &DeLaLista::salida);
    QStringList marcadas, sinEstosTiquets;
    for (const DeLaLista& plantilla : std::as_const(plantillas)) marcadas += plantilla.tablas;
    bool hayEntregados = false;
    const QMap<QString, qint64> ultimas = Continua ? ultimasFilas() : QMap<QString, qint64>();
    ExportedRows paraElFinal;
    TandaFtp tanda;
    for (const auto& [nombre, suyas, salida] : std::as_const(plantillas)) {
        QStringList alFinal;
        for (const QString& tabla : suyas)
            if (marcadas.count(tabla) > 1) alFinal << tabla;
        // Whole tickets are pending by their headers.
        if (salida == DeLaLista::Crece && nombre == plantillas.constLast().nombre)
            alFinal.removeOne(cabeceras);
        // What other templates take too is marked after the last. One that fails doesn't hold these marks
        // back: the others would deliver the same tickets in each run until somebody mends it.
        const auto marcar = [&](ExportedRows& filas, const Database& base) {
            hayEntregados |= !filas.isEmpty();
            filas.moveTo(paraElFinal, alFinal);
            filas.mark(base);
        };
        bool faltan = false;
        const auto subir = [&](const QString& fichero) {
            // Files under another name than their template's are fetched from the folder.
            if (fileName(fichero).compare(nombre, Qt::CaseInsensitive) != 0) return true;
            if (!HaFallado(SubirExportacion(fichero, dia, &tanda))) return true;
            fallidas << nombre + " (FTP)";
            // A file of whole tickets grows, and the next upload brings these too.
            faltan = suyas.size() == 1;
            return false;
        };
        const Exportacion hecha = ExportarFichero(
            nombre, dia, Continua, {.entregar = subir, .marcar = marcar, .ultimas = ultimas, .hoy = dia});
        if (hecha.fallo) fallidas << nombre;
        if (Continua && (hecha.fallo || faltan || hecha.esperanTiquets) && marcadas.count(suyas.value(0)) > 1)
            sinEstosTiquets << nombre;
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
    }
    paraElFinal.mark(AbrirBaseDatos());
    if (hayEntregados && !sinEstosTiquets.isEmpty())
        EscribirLog("Los tiquets que otra plantilla ha entregado ya no salen en " +
                    sinEstosTiquets.join(", ") + ": expórtelos a mano");
    return fallidas;
}
