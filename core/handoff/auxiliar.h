#pragma once
#include <QString>

// Orders for the companion programs. Each writes a request file, starts the program and waits for its end,
// with the main window disabled.

void EjecutarAuxiliar(const QString& orden, const QString& argumento);  // `ortalin`: reports, backups
void EjecutarAuxiliarBase(const QString& orden, const QString& argumento, const QString& base);

// The history archiver `dupliva`. False when it is there and did not do all of its work.
bool EjecutarHistorico(const QString& orden, const QString& argumento);
