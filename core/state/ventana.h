#pragma once
#include <QString>

#include "core/state/estado.h"
#include "core/state/parametros.h"

// What unattended work tells the main window. The window looks here by itself. Where a line is empty, it
// shows what it knows: the last contact with the scales and the state of the automatic cycle.
struct EstadoVentana {
    QString LblGA;              // the link, and what is done there
    QString LblKD40;            // countdowns and progress
    QString Cierre;             // the program is about to close: stands in front of every window
    QString LblComunicaciones;  // stands in for the heading while a long operation runs
    QString FalloCiclo;         // of the last pass; it goes before LblGA
    bool MenuesBloqueados = false;
    // Locks the main window's commands without disabling it, which would take the keyboard from its editors.
    enum Bloqueo { Libre, SalvoParar, Todo } Bloqueada = Libre;
};
extern EstadoVentana Ventana;

// Locks the commands that can't run beside the automatic cycle or the import of shop files.
inline void BloquearMenues() { Ventana.MenuesBloqueados = !Estado.ModoServidor; }
inline void HabilitarMenues() { Ventana.MenuesBloqueados = false; }

// A cycle that comes every few seconds leaves no time for these commands: they stay locked until the user
// stops it.
inline bool CicloEnSegundos() {
    return !Estado.ModoServidor && Parametros.RecepcionContinua &&
           Parametros.IntervaloRecepcion.endsWith(u"sec");
}
