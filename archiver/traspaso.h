#pragma once
#include <QString>

#include "platform/doors/hook.h"

// The exit status of `dupliva`.
enum class ResultadoHist { Hecho = 0, Detenido = 1, QuedanFilas = 2 };

// The step of the table last done, and what is at work: the first two tables take nearly all of a long run.
// Told before each month and after each table; no transaction is open then.
using AvanceHist = Hook<void(int paso, int ultimo, const QString& enCurso)>;

// Moves the tickets and totals of the shop (Rutas.RutaBaseDatos) into the files of their months, up to today
// or leaving Parametros.DiasTotales days. Wherever it is cut off, each row is in exactly one file.
//
// It throws only when the shop can't be opened; all other failures stand in the run's log.
ResultadoHist TraspasarHist(bool hastaHoy, const AvanceHist& avance = doesNothing);
