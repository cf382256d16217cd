#pragma once
#include <QtGlobal>

#include "platform/doors/hook.h"

// The exit status of `dupliva`.
enum class ResultadoHist { Hecho = 0, Detenido = 1, QuedanFilas = 2 };

// Told at the beginning, after each month and after each table. No transaction is open then.
using AvanceHist = Hook<void(int paso, int ultimo)>;

// Moves the tickets and totals of the shop (Rutas.RutaBaseDatos) into the files of their months, up to today
// or leaving Parametros.DiasTotales days. Wherever it is cut off, each row is in exactly one file.
//
// It throws only when the shop can't be opened; all other failures stand in the run's log.
ResultadoHist TraspasarHist(bool hastaHoy, const AvanceHist& avance = doesNothing);
