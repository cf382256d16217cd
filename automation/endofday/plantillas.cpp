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
    QStringList tablas = {};  // whose rows it marks as exported; its tickets are pending by the first one
    enum { SeReescribe, UnoPorTiquet, Crece } salida = SeReescribe;
    bool compartida = false;   // others take its tickets too
    QStringList alFinal = {};  // of its tables, those whose rows are marked after the last template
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

// In the order in which they run.
QList<DeLaLista> leerLista(bool Continua) {
    QList<DeLaLista> lista;
    QStringList nombres, marcadas;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea);
        if (nombre.isEmpty() || nombres.contains(nombre, Qt::CaseInsensitive)) continue;
        nombres << nombre;
        lista << abrir(nombre);
        marcadas += lista.last().tablas;
    }
    for (DeLaLista& plantilla : lista) {
        for (const QString& tabla : std::as_const(plantilla.tablas))
            if (marcadas.count(tabla) > 1) plantilla.alFinal << tabla;
        plantilla.compartida = plantilla.alFinal.contains(plantilla.tablas.value(0));
    }
    // The same tickets again do no harm in a file that is written anew, but they do in one that grows: after
    // a kill it must not find them pending. So it comes last, and marks them together with what it appends.
    if (Continua) std::ranges::stable_sort(lista, {}, &DeLaLista::salida);
    if (!lista.isEmpty() && lista.last().salida == DeLaLista::Crece)
        lista.last().alFinal.removeOne(cabeceras);
    return lista;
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

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    if (!hasMarker("end_day.ini")) return fallidas;
    const QMap<QString, qint64> ultimas = Continua ? ultimasFilas() : QMap<QString, qint64>();
    // A template that fails doesn't hold these marks back: the others would deliver the same tickets in each
    // run until somebody mends it.
    ExportedRows paraElFinal;
    bool hayEntregados = false;
    QStringList sinEstosTiquets;
    TandaFtp tanda;
    for (const auto& [nombre, tablas, salida, compartida, alFinal] : leerLista(Continua)) {
        const auto marcar = [&](ExportedRows& filas, const Database& base) {
            hayEntregados |= !filas.isEmpty();
            filas.moveTo(paraElFinal, alFinal);
            filas.mark(base);
        };
        bool sinSubir = false;
        const auto subir = [&](const QString& fichero) {
            // Files under another name than their template's are fetched from the folder.
            if (fileName(fichero).compare(nombre, Qt::CaseInsensitive) != 0) return true;
            sinSubir = HaFallado(SubirExportacion(fichero, dia, &tanda));
            return !sinSubir;
        };
        const Exportacion hecha = ExportarFichero(
            nombre, dia, Continua, {.entregar = subir, .marcar = marcar, .ultimas = ultimas, .hoy = dia});
        if (hecha.fallo) fallidas << nombre;
        if (sinSubir) fallidas << nombre + " (FTP)";
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
        // The next upload of a file that grows brings these tickets too.
        const bool faltan = hecha.fallo || hecha.esperanTiquets || (sinSubir && salida != DeLaLista::Crece);
        if (Continua && faltan && compartida) sinEstosTiquets << nombre;
    }
    paraElFinal.mark(AbrirBaseDatos());
    if (hayEntregados && !sinEstosTiquets.isEmpty())
        EscribirLog("Los tiquets que otra plantilla ha entregado ya no salen en " +
                    sinEstosTiquets.join(", ") + ": expórtelos a mano");
    return fallidas;
}
