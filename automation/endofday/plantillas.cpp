#include "automation/endofday/plantillas.h"

#include "core/shop/basedatos.h"
#include "core/texts/textos.h"
#include "database/archive/porescribir.h"
#include "interchange/marks/exportedrows.h"
#include "interchange/templates/exportar.h"
#include "interchange/templates/plantilla.h"
#include "langqn/txt/endofday.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"
#include "scale/files/subida.h"

namespace {

struct Nombrada {
    QString nombre, nota;
    std::optional<TipoPlantilla> tipo;  // one that can't be read may be of any: tickets wait for it too

    bool esDe(std::initializer_list<TipoPlantilla> tipos) const {
        return !tipo || std::ranges::find(tipos, *tipo) != tipos.end();
    }
};

std::optional<TipoPlantilla> tipoDe(const QString& nombre) try {
    return AbrirPlantilla(nombre).plantilla.tipo;
} catch (const FalloExportacion&) {
    return {};
}

QList<Nombrada> nombradas() {
    QList<Nombrada> todas;
    for (const QString& linea : readTextLines(besideProgram("end_day.ini"))) {
        const QString nombre = trimBlanks(linea), nota = exportNote(nombre);
        if (nombre.isEmpty() || std::ranges::find(todas, nota, &Nombrada::nota) != todas.end()) continue;
        todas.append({nombre, nota, tipoDe(nombre)});
    }
    return todas;
}

}  // namespace

QStringList ExportarFinDeDia(bool Continua, QDate dia) {
    QStringList fallidas;
    const bool hay = hasMarker("end_day.ini");
    SeguirDiasPorEscribir(AbrirBaseDatos(), hay);
    if (!hay) return fallidas;
    QStringList deCabeceras, deLineas;
    bool faltaSubir = false;
    TandaFtp tanda;
    for (const Nombrada& plantilla : nombradas()) {
        const QString& nombre = plantilla.nombre;
        if (plantilla.esDe({TipoPlantilla::Cabeceras, TipoPlantilla::CabLin})) deCabeceras << plantilla.nota;
        if (plantilla.esDe({TipoPlantilla::Lineas, TipoPlantilla::CabLin})) deLineas << plantilla.nota;

        const auto subir = [&](const QString& fichero) {
            // The name may begin with the shop's number. Files under other names are fetched from the folder.
            return !fileName(fichero).endsWith(fileName(nombre), Qt::CaseInsensitive) ||
                   !HaFallado(SubirExportacion(fichero, dia, &tanda));
        };
        const Exportacion hecha =
            ExportarFichero(nombre, dia, Continua, {.entregar = subir, .compartida = true, .hoy = dia});
        if (hecha.fallo) fallidas << nombre;
        if (!hecha.entregada) fallidas << nombre + " (FTP)";
        if (!hecha.reparos.isEmpty()) fallidas << nombre + " (logtessel.txt)";
        faltaSubir |= !hecha.entregada;
    }
    // By the notes of its tickets the next run knows that a file that grows has to go up again.
    if (faltaSubir) return fallidas;
    markSharedRows(AbrirBaseDatos(), CabeceraExportada, deCabeceras);
    markSharedRows(AbrirBaseDatos(), LineaExportada, deLineas);
    return fallidas;
}

QList<Pendiente> FicherosIncompletos(QDate dia, Repara alcance) {
    QList<Pendiente> pendientes;
    if (!hasMarker("end_day.ini")) return pendientes;
    using enum TipoPlantilla;
    const QString motivo = AhoraConMotivo(LeerTextoIdioma(Txt::FicherosIncompletos));
    for (const Nombrada& plantilla : nombradas())
        for (const QDate incompleto : DiasPorEscribir(AbrirBaseDatos(), dia, plantilla.nota,
                                                      plantilla.esDe({Cabeceras, Lineas, CabLin})))
            pendientes.append({.que = fileName(plantilla.nombre),
                               .motivo = motivo,
                               .texto = regional().date(incompleto),
                               .repara = alcance,
                               .dia = incompleto});
    std::ranges::stable_sort(pendientes, {}, &Pendiente::dia);
    return pendientes;
}
