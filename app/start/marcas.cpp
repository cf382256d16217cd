/*
 * Turns the presence of files beside the program into flags of `Marcas`, and takes one path from a
 * text file into `Rutas`. LeerMarcas walks a table that pairs a file name with a flag, so a new
 * switch needs just a row there. The start runs it before opening the log; LeerRutaMaj follows
 * later, once the shop is chosen.
 */
#include "app/start/marcas.h"

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

using M = MarcasPrograma;

// Files and flags may repeat: `quenfor.txt` sets both ModoQuenfor and TiqueUnico, and either
// `lunabe.cfg` or `asigfam.cfg` sets AsignacionFamilias.
constexpr struct {
    const char* file;
    bool M::*marca;
} switches[] = {
    {"pirvel", &M::ModoPirvel},
    {"upper.txt", &M::ModoUpper},
    {"noimpfam.txt", &M::NoImportarFamilias},
    {"vermonitor.art", &M::VerMonitorArticulos},
    {"silvorqn", &M::ModoSilvor},
    {"numtiqueunico", &M::TiqueUnico},
    {"linux.txt", &M::ModoLinux},
    {"nolog", &M::SinLog},
    {"nolog", &M::SoloTotalesSeccion},
    {"lunabe.cfg", &M::AsignacionFamilias},
    {"asigfam.cfg", &M::AsignacionFamilias},
    {"upperjpg.txt", &M::ModoUpperJpg},
    {"acumulass", &M::AcumulaAutoservicio},
    {"acumulaet", &M::AcumulaEnvasado},
    {"etc/Bal_Corvane.txt.fia", &M::EnlaceCorvane},
    {"dervaline.txt", &M::EnlaceDervaline},
    {"etc/vuna.txt.fet", &M::ExportaVuna},
    {"etc/fin_tbal.fet", &M::ExportaFinTbal},
    {"quenfor.txt", &M::ModoQuenfor},
    {"quenfor.txt", &M::TiqueUnico},
};

}  // namespace

void LeerMarcas() {
    // Cleared first, since the loop can set a flag but not take it back.
    Marcas = {};
    for (const auto& entry : switches)
        if (hasMarker(entry.file)) Marcas.*entry.marca = true;
}

void LeerRutaMaj() {
    const QString path = besideProgram("pathmaj.txt");
    // Tells that the file exists, not that it gave a path: with an empty or unreadable file this
    // stays true and RutaMaj is empty.
    Rutas.EnlaceMaj = isPlainFile(path);
    Rutas.RutaMaj.clear();
    if (!Rutas.EnlaceMaj) return;
    try {
        Rutas.RutaMaj = trimBlanks(readTextLines(path).value(0));
    } catch (const FileError& error) {
        EscribirLog(error.what());  // no folder: the readers take it as no link
    }
}
