#pragma once
#include <QDate>
#include <QStringList>

// Runs the templates that `exp_hist.ini` lists over a range of days of BaseConsultada(), and uploads their
// files where the shop has a server.

bool HayListaExportacionRango();

// Gives a line for each entry that could not be written or uploaded; the others are done all the same.
// FileError when the list can't be read.
QStringList ExportarRango(QDate desde, QDate hasta);
