#pragma once

// Hides the main window; the program's icon in the tray brings it back, after a login where users are in
// force. False: this desktop has no tray, and the window stays.
bool EsconderEnBandeja();

// What a click on the icon does.
void PulsarBandeja();
