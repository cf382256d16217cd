/*
 * Exports tickets through a template that joins a header template and a line template.
 * ExportaCabLin reads both parts, settles which rows to take and makes one pass for a system, or
 * two when the header's template is for both. Pasada writes a pass into a new file, at the end of
 * a shared file or into one file per ticket. Rows get their marks after their text, so a failure
 * leaves them unmarked rather than lost. The paths gather in `encargo.hecha` and are delivered
 * after the last pass.
 */
#include <QFileInfo>

#include "core/texts/textos.h"
#include "interchange/marks/appender.h"
#include "interchange/templates/escritores.h"
#include "interchange/templates/tiquets.h"
#include "interchange/templates/tomados.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

Plantilla leerParte(const QString& nombre) {
    const Message aviso{LeerTextoIdioma(Txt::FicheroCombinadoNoValido), Icon::Critical};
    Plantilla parte;
    try {
        parte = LeerPlantillaFet(trimBlanks(nombre));
    } catch (const FalloExportacion& fallo) {
        throw FalloExportacion(aviso, fallo.causa);
    }
    // A combined template can't be a part of another: CatalogoDe has no elements for it and would
    // throw a logic_error.
    if (parte.tipo == TipoPlantilla::CabLin)
        throw FalloExportacion(aviso, parte.nombre + " no tiene elementos");
    return parte;
}

QList<int> pasadasDe(const SistemasPlantilla& sistemas) {
    if (sistemas.valor == SistemasPlantilla::Todos)
        return {SistemasPlantilla::Sorbele, SistemasPlantilla::KD40};
    return {sistemas.valor};
}

// Both ways of marking go through here, so a header and its lines are marked together.
void paraCadaFila(const TiquetCompuesto& tiquet,
                  const std::function<void(const ExportMark&, qint64)>& marcar) {
    marcar(CabeceraExportada, tiquet.filaCabecera);
    for (const qint64 fila : tiquet.filasLineas) marcar(LineaExportada, fila);
}

// One pass over the tickets, into one of the three kinds of output.
struct Pasada {
    const EncargoExportacion& encargo;
    RecorridoTiquets& tiquets;
    const Seleccion seleccion;
    const bool marcar;
    // Shared by the passes of one export, so the second one meets the names that the first has
    // taken.
    NombresTomados& tomados;
    // Gathers rows until their file is written; without `marcar` it stays empty.
    ExportedRows escritas = {};

    void recorrer(const std::function<void(const TiquetCompuesto&)>& escribir) {
        // The same condition ends the loop over the systems in ExportaCabLin after its first pass.
        const bool unaVez = marcar && seleccion.pendientes != Seleccion::Todas;
        tiquets.recorrer(seleccion, unaVez, encargo.opciones, escribir);
    }

    void anotar(const TiquetCompuesto& tiquet) {
        if (marcar) paraCadaFila(tiquet, std::bind_front(&ExportedRows::add, &escritas));
    }

    void aFicheroNuevo() {
        const QString ruta = RutaFicheroSalida(encargo.plantilla, encargo.opciones.hoy);
        std::optional<FileWriter> salida;
        recorrer([&](const TiquetCompuesto& tiquet) {
            // Opened with the first ticket, so a selection without tickets leaves neither a file
            // nor a path.
            if (!salida) salida.emplace(ruta);
            for (const QString& linea : tiquet.texto) salida->writeLine(linea);
            anotar(tiquet);
        });
        if (!salida) return;
        // Before the marks: if this throws, the rows stay unmarked.
        salida->commit();
        encargo.hecha.ficheros << ruta;
        escritas.mark(encargo.base, encargo.nota());
    }

    // This file never has the shop's number: all shops append to the one.
    void alFinalDelFichero() {
        const QString ruta = EnCarpetaDeExportacion(encargo.plantilla.nombre);
        TicketAppender salida(encargo.base, encargo.nota());
        // An earlier run may have ended before it brought them to the server.
        bool alguno = hasSharedRows(encargo.base, CabeceraExportada, encargo.nota()) && isPlainFile(ruta);
        recorrer([&](const TiquetCompuesto& tiquet) {
            for (const QString& linea : tiquet.texto) salida.writeLine(ruta, linea);
            // The appender takes the marks itself, between the ticket's text and its end;
            // `escritas` is not used here.
            paraCadaFila(tiquet, std::bind_front(&TicketAppender::mark, &salida));
            salida.endTicket();
            alguno = true;
        });
        salida.commit();
        if (alguno) encargo.hecha.ficheros << ruta;
    }

    void aUnFicheroPorTiquet() {
        constexpr qsizetype porGrupo = 100;  // notes and marks cost a wait for the disk each
        QStringList& ficheros = encargo.hecha.ficheros;
        QList<std::pair<QString, TiquetCompuesto>> grupo;
        const auto cerrarGrupo = [&] {
            // The order matters: names are noted, files placed, the folder synced, and then the
            // rows marked. A run that breaks off in between leaves files without marks, not marks
            // without files.
            if (marcar) tomados.anotar();
            // The group is emptied before the writing starts. If the 40th file fails, the call in
            // the catch below finds no group and just marks the 39 that are done.
            for (const auto& [ruta, tiquet] : std::exchange(grupo, {})) {
                FileWriter salida(ruta);
                for (const QString& linea : tiquet.texto) salida.writeLine(linea);
                salida.place();
                ficheros << ruta;
                anotar(tiquet);
            }
            if (!ficheros.isEmpty()) syncFolderOf(ficheros.last());
            escritas.mark(encargo.base, encargo.nota());
        };
        try {
            recorrer([&](const TiquetCompuesto& tiquet) {
                const QString ruta = RutaFicheroSalida(encargo.plantilla, tiquet.numeros, tiquet.dia);
                // A ticket whose name is refused gets neither file nor mark; its path is reported
                // instead.
                if (!tomados.tomar({ruta, tiquet.numeros, tiquet.dia, tiquet.filaCabecera},
                                   [&] { return QFileInfo(ruta).isFile(); })) {
                    encargo.hecha.reparos << ruta;
                    return;
                }
                grupo.append({ruta, tiquet});
                // With 250 tickets this closes two groups, and the call after the walk writes the
                // last 50.
                if (grupo.size() == porGrupo) cerrarGrupo();
            });
            cerrarGrupo();
        } catch (const FileError&) {
            cerrarGrupo();  // what is written gets its marks
            throw;
        }
    }
};

}  // namespace

void ExportaCabLin(const EncargoExportacion& encargo) {
    const Plantilla cabecera = leerParte(encargo.plantilla.cabecera),
                    lineas = leerParte(encargo.plantilla.lineas);
    // The system's code follows the line template where that has systems, but the number of passes
    // follows the header's.
    const SistemasPlantilla& sistemas = lineas.llevaSistemas() ? lineas.sistemas : cabecera.sistemas;
    const bool porTiquet = EsPorTiquet(encargo.plantilla), quorvel = EsParaQuorvel();

    Seleccion seleccion = encargo.dias;
    if (encargo.continua) seleccion.pendientes = Seleccion::SoloNO;
    // This replaces the whole selection, days included: one file per ticket without a range takes
    // what is pending from whatever day.
    if (porTiquet && !encargo.esRango)
        seleccion = {.pendientes = Seleccion::SoloNO, .plantilla = encargo.dias.plantilla};

    NombresTomados tomados(encargo.base, encargo.plantilla.nombre);
    // `anadir` starts as the continuous mode and then follows `marcar`: for an export that marks
    // but isn't continuous, the first pass makes a new file and a second one appends.
    for (bool anadir = encargo.continua; const int sistema : pasadasDe(cabecera.sistemas)) {
        RecorridoTiquets tiquets(encargo.base, cabecera, lineas,
                                 {.decimal = porTiquet,
                                  .codigoComoTexto = quorvel,
                                  .sistema = CodigoDeSistema(sistemas, sistema),
                                  .avisar = std::bind_front(&Exportacion::anotar, &encargo.hecha)});
        Pasada pasada{encargo, tiquets, seleccion, encargo.continua || quorvel, tomados};
        if (porTiquet) {
            pasada.aUnFicheroPorTiquet();
        } else if (anadir) {
            pasada.alFinalDelFichero();
        } else {
            pasada.aFicheroNuevo();
        }
        anadir = pasada.marcar;
        if (pasada.marcar && seleccion.pendientes != Seleccion::Todas) break;  // it has taken them all
    }
    tomados.avisar();
    // Two passes may have written to the same path, which is to be delivered once.
    encargo.hecha.ficheros.removeDuplicates();
    for (const QString& fichero : std::as_const(encargo.hecha.ficheros)) encargo.opciones.entregar(fichero);
}
