#pragma once

// Moves the data files of the shop's system and their archives from the FTP server, when it is connected,
// into the program folder and unpacks them. Nothing replaces a file that still waits for its import. Throws
// at the end when something could not be had.
void TraerFicherosTienda();
