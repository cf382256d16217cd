#pragma once
#include <QDate>
#include <QStringList>

#include "core/shop/pendientes.h"

// Runs the templates that `end_day.ini` names, for that day, and uploads what they write to the shop's FTP
// account; with `Continua` only the pending tickets. A failure is logged and stops no other template: it
// gives their names, "ventas.txt (FTP)" for one that was written and didn't reach the server, and
// "ventas.txt (logtessel.txt)" where the log tells what is missing in it.
QStringList ExportarFinDeDia(bool Continua = false, QDate dia = QDate::currentDate());

// The days before this one whose last tickets some of these templates have not written, as those that were
// sold after the end of day.
QList<Pendiente> FicherosIncompletos(QDate dia, Repara alcance = Repara::FinDeDia);
