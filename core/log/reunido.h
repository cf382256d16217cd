#pragma once
#include <QString>

QString FechaLog();  // the date and time that a line begins with

// While one lives, the lines of the log are gathered, and written together at its end: for the thousands of
// lines of a group of records.
class LogReunido {
  public:
    LogReunido();
    ~LogReunido();
    LogReunido(const LogReunido&) = delete;
};
