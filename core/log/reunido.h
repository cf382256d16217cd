#pragma once

// While one lives, the lines of the log are gathered, and written together at its end: for the thousands of
// lines of a group of records.
class LogReunido {
  public:
    LogReunido();
    ~LogReunido();
    LogReunido(const LogReunido&) = delete;
};
