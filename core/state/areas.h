#pragma once
#include <QStringList>

#include "platform/doors/hook.h"

// What the main program's services need from its windows, and what the program's end has to tell other
// folders. Each hook begins with what is right for a run without a display. Services have no place here: they
// are called directly.
struct AreasPrograma {
    // Questions. Where nobody can be asked, nobody is let in.
    Hook<bool()> PedirLogin = answersNo;
    // The password of a special account such as "FABRICA"; True when it was right.
    Hook<bool(const QString& cuenta)> PedirClaveEspecial = answersNo;
    // The settings of a first run. True when the window has stored them, False: the defaults are taken.
    Hook<bool()> PedirParametros = answersNo;
    Hook<void()> GuardarPrimerMostrador = doesNothing;  // for a shop without any: the one given there
    Hook<void(bool visible)> AvisarBaseNueva = doesNothing;

    // The main window.
    bool HayPrincipal = false;
    Hook<void()> MostrarPrincipal = doesNothing;  // in the tray when the settings say so
    Hook<void()> RefrescarGrafico = doesNothing;  // today's sales chart, when the data has changed
    // Enables or disables it; what it was before.
    Hook<bool(bool habilitada)> HabilitarPrincipal = answersNo;
    // How a companion program finds the window in front, over which it shows its own; empty: none.
    Hook<QString()> VentanaDelante = [] { return QString(); };

    // The end of the program. What stands unstored in open windows, for the log.
    Hook<QStringList()> FichasSinGuardar = [] { return QStringList(); };
    // While a job runs: what it leaves when it is cut off.
    Hook<void()> TrabajoInterrumpido = doesNothing;
    Hook<void()> STOPALL = doesNothing;  // while a plug-in program is linked: tells it to end
};
extern AreasPrograma Areas;
