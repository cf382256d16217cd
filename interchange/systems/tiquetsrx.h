#pragma once
#include <QDate>

// Appends tickets to the daily totals files ("BL00115A.TOT") and, with the Bal_Corvane link, to `rx.txt`, and
// marks them: those of a day if one is given, else all or the pending ones. False: some stay pending, because
// the program is to close or for a reason that the log tells. FileError, DatabaseError.
bool ExportarTiquetsRx(bool todos, QDate dia = {});
