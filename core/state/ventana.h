#pragma once
#include <QString>

#include "core/state/estado.h"
#include "core/state/parametros.h"

// What the work without a user tells the main window, which follows it by itself. Empty lines: the window
// says what it sees, the last contact with the scales and the state of the automatic cycle.
struct EstadoVentana {
    QString LblGA;              // the link, and what is done there
    QString LblKD40;            // countdowns and progress
    QString LblComunicaciones;  // stands in for the heading while a long operation runs
    QString FalloCiclo;         // of the last pass; it goes before LblGA
    bool MenuesBloqueados = false;
    // Locks the main window's commands without disabling it, which would take the keyboard from its editors.
    enum Bloqueo { Libre, SalvoParar, Todo } Bloqueada = Libre;
};
extern EstadoVentana Ventana;

// Commands that can't run beside the automatic cycle or the import of shop files are out of reach meanwhile.
inline void BloquearMenues() { Ventana.MenuesBloqueados = !Estado.ModoServidor; }
inline void HabilitarMenues() { Ventana.MenuesBloqueados = false; }

// A cycle that counts in seconds leaves no time for them: they come back when the user stops it.
inline bool CicloEnSegundos() {
    return !Estado.ModoServidor && Parametros.RecepcionContinua &&
           Parametros.IntervaloRecepcion.endsWith(u"sec");
}
