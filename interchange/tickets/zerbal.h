#pragma once
#include <QDate>

// One file for each pending ticket: into the folder `exporta` and, where the shop has an FTP account, to its
// server. A ticket is marked only once it is there. False: some stay pending, and the log says why. It throws
// nothing and asks nobody.
bool Zerbal_EnviaTiquetsPendientes();

// For the log, the tickets of these days that are still pending, as "3 (2 del 05/03/2026, 1 del 06/03/2026)";
// empty also in a shop that writes no such files.
QString TiquetsSinEntregar(QDate desde, QDate hasta);
