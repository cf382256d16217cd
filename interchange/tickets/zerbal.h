#pragma once

// One file for each pending ticket: into the folder `exporta` and, where the shop has an FTP account, to its
// server. A ticket is marked only once it is there. False: some stay pending, and the log says why. It throws
// nothing and asks nobody.
bool Zerbal_EnviaTiquetsPendientes();
