#pragma once
#include <functional>

// Hides the main window; the program's icon in the tray brings it back, after a login where users are in
// force. False: this desktop has no tray, and the window stays.
bool EsconderEnBandeja();

// While a plug-in runs the icon is gone, and with `ocultar` the window too. Gives what brings them back.
std::function<void()> ApartarDuranteElPlugin(bool ocultar);

// What a click on the icon does.
void PulsarBandeja();
