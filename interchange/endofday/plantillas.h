#pragma once
#include <QDate>
#include <QStringList>

// Runs the templates that `end_day.ini` names, for that day; with `Continua` only the pending tickets. One
// that fails is logged and stops no other: it gives their names.
QStringList ExportarFinDeDia(bool Continua = false, QDate dia = QDate::currentDate());
