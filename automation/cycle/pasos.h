#pragma once
#include <QDate>
#include <QStringList>

#include "scale/send/enviar.h"

// What the automatic cycle does, step by step. A step that fails stops no other. No step asks anybody or
// throws; each failure is logged.

// One pass: imports the shop's files, collects tickets, sends changes, delivers ticket files. The user's stop
// button ends it between two steps. Gives what failed, in the user's words.
QStringList HacerPasada();

// The end of day of the cycle. Other commands use QB_FinDeDia(), which has other steps: DEVELOPING.md
// compares them. Gives the names of the steps that failed.
QStringList HacerFinDeDia(QDate dia);

// Between two passes: sends what has changed in the shop. What doesn't arrive waits for the next pass, or for
// the next change.
bool HayCambios(Cambios cuales);
void EnviarCambios();

// Which changes the user has to know of while they wait: all, unless the cycle sends them by itself. Then
// only those that it has tried in vain.
Cambios CambiosSinCiclo();
