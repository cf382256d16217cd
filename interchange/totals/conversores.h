#pragma once
#include <QDate>
#include <QStringList>

// The programs by which a shop's system takes `totales.dat`: `xzlt100.exe`, `dovrak2.exe` and `dovrak1.exe`
// in the work folder.

bool HayConversor();
bool HayConversorDovrak();  // these two want the tickets' numbers without the scale's

struct Conversion {
    QStringList ejecutados;  // to their end, whatever their exit status
    QStringList fallidos;    // not started, or crashed; logged
    bool hayZlt100 = false;  // the result of the first; one that an earlier run has left doesn't count
};

inline constexpr const char* ConversorZlt100 = "xzlt100.exe";

// One after the other, for as long as they take. The last two are told the day, if one is given.
Conversion EjecutarConversores(QDate dia = {});
