#pragma once
#include <QStringList>

// The columns that a name stands for: "txt{01..40}" gives txt01, txt02 ... txt40, a plain name itself.
QStringList columnSeries(const QString& name);
