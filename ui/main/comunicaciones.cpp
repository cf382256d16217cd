// The commands that talk to the scales.
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "ui/main/comandos.h"

void PararOReanudarCiclo() {
    Estado.CicloDetenido = !Estado.CicloDetenido;
    if (!Estado.CicloDetenido) {
        BloquearMenues();
        Temporizadores.timetqt.Encender();
        return;
    }
    Estado.ErrorComunicacion = 1;  // a pass in progress stops at its next step
    HabilitarMenues();
    try {
        placeMarker(programFolder() + "/cancel.tqt");
    } catch (const FileError&) {
        // Nobody here reads it, and the cycle is stopped all the same.
    }
}

void CancelarImportacion() {
    constexpr int enviando = 2;
    if (Estado.EstadoImportacion == enviando) Estado.ErrorComunicacion = 1;
}
