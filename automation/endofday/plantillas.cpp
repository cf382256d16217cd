#include "automation/endofday/plantillas.h"

#include <map>
#include <set>

#include "core/shop/basedatos.h"
#include "interchange/templates/catalogo.h"
#include "interchange/templates/exportar.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/files/subida.h"

namespace {

// The tables whose rows it marks as exported. A template that can't be read has none; its run tells why.
QStringList tablasDe(const QString& plantilla) try {
    const TipoPlantilla tipo = AbrirPlantilla(plantilla).plantilla.tipo;
    if (tipo == TipoPlantilla::CabLin) return {CabeceraExportada.table, LineaExportada.table};
    if (tipo == TipoPlantilla::Cabeceras || tipo == TipoPlantilla::Lineas) return {CatalogoDe(tipo).tabla};
    return {};
} catch (const FalloExportacion&) {
    return {};
}

// Templates that mark the same rows would take them from each other. So these are marked after the last, and
// stay pending when one of the templates has failed.
class MarcasAlFinal {
  public:
    explicit MarcasAlFinal(const QStringList& plantillas) {
        QStringList marcadas;
        for (const QString& plantilla : plantillas) {
            const QStringList suyas = tablasDe(plantilla);
            conTiquesEnteros |= suyas.size() > 1;
            marcadas += suyas;
        }
        const bool cabeceras = marcadas.count(CabeceraExportada.table) > 1;
        if (cabeceras) compartir(CabeceraExportada);
        if (marcadas.count(LineaExportada.table) > 1 || (cabeceras && conTiquesEnteros))
            compartir(LineaExportada);
    }

    bool apartar(const ExportMark& marca, qint64 fila, bool escrita) {
        const auto ultima = ultimas.constFind(marca.table);
        if (ultima == ultimas.constEnd()) return false;
        (escrita && fila <= *ultima ? escritas : pendientes)[marca].insert(fila);
        return true;
    }

    void fallar(const QString& plantilla) {
        fallidas += tablasDe(plantilla);
        // A header that stays pending keeps its lines, or it would go out without them.
        if (conTiquesEnteros && fallidas.contains(CabeceraExportada.table)) fallidas += LineaExportada.table;
    }

    void marcar() {
        ExportedRows filas;
        for (const auto& [marca, suyas] : escritas)
            for (const qint64 fila : suyas)
                if (!pendientes[marca].contains(fila) && !fallidas.contains(marca.table))
                    filas.add(marca, fila);
        filas.mark(tienda);
    }

  private:
    // What another program stores between two templates, the first has not seen.
    void compartir(const ExportMark& marca) {
        ultimas[marca.table] = tienda.value("select max(rowid) from " + marca.table).whole();
    }

    const Database tienda = AbrirBaseDatos();
    bool conTiquesEnteros = false;
    QMap<QString, qint64> ultimas;  // the last row of each table that several templates mark
    std::map<ExportMark, std::set<qint64>> escritas, pendientes;
    QStringList fallidas;
};

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas, plantillas;
    if (!hasMarker("end_day.ini")) return fallidas;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini")))
        if (const QString nombre = trimBlanks(linea);
            !nombre.isEmpty() && !plantillas.contains(nombre, Qt::CaseInsensitive))
            plantillas << nombre;
    MarcasAlFinal marcas(plantillas);
    TandaFtp tanda;
    for (const QString& nombre : plantillas) {
        const auto subir = [&](const QString& fichero) {
            // Files under another name than their template's are fetched from the folder.
            if (fileName(fichero).compare(nombre, Qt::CaseInsensitive) != 0) return true;
            if (!HaFallado(SubirExportacion(fichero, dia, &tanda))) return true;
            fallidas << nombre + " (FTP)";
            // A file of whole tickets grows, and the next upload brings these too.
            if (tablasDe(nombre).size() == 1) marcas.fallar(nombre);
            return false;
        };
        const Exportacion hecha = ExportarFichero(
            nombre, dia, Continua,
            {.entregar = subir, .apartar = std::bind_front(&MarcasAlFinal::apartar, &marcas), .hoy = dia});
        if (hecha.fallo) {
            fallidas << nombre;
            marcas.fallar(nombre);
        }
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
    }
    marcas.marcar();
    return fallidas;
}
