#pragma once
#include <QString>

// Orders for the companion programs. Each writes a request file, starts the program and waits for its end,
// with the main window disabled.

// `ortalin`: reports, backups. False when it failed. When it could not run at all, the user has been told.
bool EjecutarAuxiliar(const QString& orden, const QString& argumento);
bool EjecutarAuxiliarBase(const QString& orden, const QString& argumento, const QString& base);

// The history archiver `dupliva`. Why it did not do all of its work stands in the log.
enum class Historico { Hecho, Incompleto, NoInstalado };
Historico EjecutarHistorico(const QString& orden, const QString& argumento);
QString RegistroHistorico();  // the file in which it tells its last run
