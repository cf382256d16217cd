#pragma once
#include <QDate>
#include <QStringList>

// Runs the templates that `exp_hist.ini` lists over a range of days of BaseConsultada(), and uploads their
// files where the shop has a server.

bool HayListaExportacionRango();

// One line for each entry that was not written or not uploaded; it keeps no other back. FileError for the
// list.
QStringList ExportarRango(QDate desde, QDate hasta);
