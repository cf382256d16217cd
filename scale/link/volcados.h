#pragma once
#include <QString>

// Dumps made on the scale and fetched. False: not done, the log says why; whoever erases data on the scale
// next must stop then.
bool CopiarBaseBalanza();    // all its databases, into `mbdfiles`; a copy stays on the scale
bool DescargarTiquetsCsv();  // its ticket headers and lines, into `mbdfiles`
bool DescargarFicheroTmp(const QString& nombre);  // a file of its /tmp, beside the program

// Loads `backupLimpio.sql` (with the scale's version in its name, once that is known) into the scale.
bool RestaurarBaseLimpia(const QString& balanza);
