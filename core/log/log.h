#pragma once
#include <QString>

// The program's running record, `logtessel.txt` beside it. Never fails towards the caller. When the file gets
// too long, its older part moves to `logtessel.old.gz`.
void EscribirLog(const QString& texto);

// At the start: an oversized log is cut to its last part, then the run's first line is written.
void AbrirLog();
void RecortarLog();

// A line without "-->", for the start and the end of a run; written even when the log is switched off.
void EscribirLineaLog(const QString& texto);

// Finished lines, with their dates and ends, for the log of any folder. What can't be written is lost.
void AnadirAlLog(const QString& carpeta, const QString& lineas);
