#include <QSet>

#include "core/log/log.h"
#include "core/texts/textos.h"
#include "interchange/marks/appender.h"
#include "interchange/templates/escritores.h"
#include "interchange/templates/tiquets.h"
#include "platform/files/filewriter.h"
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
    if (parte.tipo == TipoPlantilla::CabLin)
        throw FalloExportacion(aviso, parte.nombre + " no tiene elementos");
    return parte;
}

QList<int> pasadasDe(const SistemasPlantilla& sistemas) {
    if (sistemas.valor == SistemasPlantilla::Todos)
        return {SistemasPlantilla::Sorbele, SistemasPlantilla::KD40};
    return {sistemas.valor};
}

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
    ExportedRows escritas = {};

    void recorrer(const std::function<void(const TiquetCompuesto&)>& escribir) {
        const bool unaVez = marcar && seleccion.pendientes != Seleccion::Todas;
        tiquets.recorrer(seleccion, unaVez, encargo.opciones, escribir);
    }

    void anotar(const TiquetCompuesto& tiquet) {
        if (marcar)
            paraCadaFila(tiquet, [&](const ExportMark& marca, qint64 fila) { escritas.add(marca, fila); });
    }

    void aFicheroNuevo() {
        const QString ruta = RutaFicheroSalida(encargo.plantilla, encargo.opciones.hoy);
        std::optional<FileWriter> salida;
        recorrer([&](const TiquetCompuesto& tiquet) {
            if (!salida) salida.emplace(ruta);
            for (const QString& linea : tiquet.texto) salida->writeLine(linea);
            anotar(tiquet);
        });
        if (!salida) return;
        salida->commit();
        encargo.ficheros << ruta;
        escritas.mark(encargo.base);
    }

    // This file never has the shop's number: all shops append to the one.
    void alFinalDelFichero() {
        const QString ruta = EnCarpetaDeExportacion(encargo.plantilla.nombre);
        TicketAppender salida(encargo.base);
        bool alguno = false;
        recorrer([&](const TiquetCompuesto& tiquet) {
            for (const QString& linea : tiquet.texto) salida.writeLine(ruta, linea);
            paraCadaFila(tiquet, [&](const ExportMark& marca, qint64 fila) { salida.mark(marca, fila); });
            salida.endTicket();
            alguno = true;
        });
        salida.commit();
        if (alguno) encargo.ficheros << ruta;
    }

    void aUnFicheroPorTiquet() {
        constexpr int porGrupo = 100;  // marks cost a wait for the disk
        QSet<QString> nombres;
        const auto cerrarGrupo = [&] {
            if (!nombres.isEmpty()) syncFolderOf(encargo.ficheros.last());
            escritas.mark(encargo.base);
        };
        try {
            recorrer([&](const TiquetCompuesto& tiquet) {
                const QString ruta = RutaFicheroSalida(encargo.plantilla, tiquet.numeros, tiquet.dia);
                FileWriter salida(ruta);
                for (const QString& linea : tiquet.texto) salida.writeLine(linea);
                salida.place();
                if (nombres.contains(ruta))
                    EscribirLog(ruta + ": otro tique con el mismo nombre lo ha sustituido");
                nombres.insert(ruta);
                encargo.ficheros << ruta;
                anotar(tiquet);
                if (encargo.ficheros.size() % porGrupo == 0) cerrarGrupo();
            });
        } catch (const FileError&) {
            cerrarGrupo();
            throw;
        }
        cerrarGrupo();
    }
};

}  // namespace

void ExportaCabLin(const EncargoExportacion& encargo) {
    const Plantilla cabecera = leerParte(encargo.plantilla.cabecera),
                    lineas = leerParte(encargo.plantilla.lineas);
    const SistemasPlantilla& sistemas = lineas.llevaSistemas() ? lineas.sistemas : cabecera.sistemas;
    const bool porTiquet = EsPorTiquet(encargo.plantilla), quorvel = EsParaQuorvel();

    Seleccion seleccion = encargo.dias;
    if (encargo.continua) seleccion.pendientes = Seleccion::SoloNO;
    if (porTiquet && !encargo.esRango) seleccion = {.pendientes = Seleccion::SoloNO};

    for (bool anadir = encargo.continua; const int sistema : pasadasDe(cabecera.sistemas)) {
        RecorridoTiquets tiquets(encargo.base, cabecera, lineas,
                                 {.decimal = porTiquet,
                                  .codigoComoTexto = quorvel,
                                  .sistema = CodigoDeSistema(sistemas, sistema)});
        Pasada pasada{encargo, tiquets, seleccion, encargo.continua || quorvel};
        if (porTiquet) {
            pasada.aUnFicheroPorTiquet();
        } else if (anadir) {
            pasada.alFinalDelFichero();
        } else {
            pasada.aFicheroNuevo();
        }
        anadir = pasada.marcar;
    }
    encargo.ficheros.removeDuplicates();
    for (const QString& fichero : std::as_const(encargo.ficheros)) encargo.opciones.entregar(fichero);
}
