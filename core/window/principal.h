#pragma once
#include <QPointer>

#include "platform/forms/window.h"

// The two windows over which others open. Each names itself here when it is made.
inline QPointer<Window> VentanaPrincipal;
inline QPointer<Window> VentanaArticulos;

// Shows the main window; as a bar across the top of the screen when the settings say so.
void MostrarPrincipal();

// The window below takes no input until the one shown is gone.
void MostrarSobrePrincipal(Window& ventana);
void MostrarSobreArticulo(Window& ventana);

// Enables or disables the main window; what it was before.
bool HabilitarPrincipal(bool habilitada);

// The window in front, for companion programs: see Application::showOver().
QString VentanaDelante();

// Paints the window's background, from blue at the bottom to black at the top. Call it after each change of
// its size.
void PintarDegradado(QWidget& ventana);
