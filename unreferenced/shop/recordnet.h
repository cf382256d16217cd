#pragma once
#include "platform/data/database.h"

// The older form of Tienda().query(). A query that can't be opened keeps the rows that were there and only
// leaves a line in the log.
class RecordNet {
  public:
    RecordNet();  // one try; DatabaseError when the shop database can't be opened

    void OpenRecordset(const QString& sql, const Values& valores = {});
    bool Eof() const { return filas.eof(); }
    bool Bof() const { return filas.bof(); }
    int Recordcount() const { return filas.count(); }
    void MoveFirst() { filas.moveFirst(); }
    void Movenext() { filas.moveNext(); }
    void MovePrevious() { filas.movePrevious(); }
    void MoveLast() { filas.moveLast(); }

    // A column of the current row by its name, in any letter case.
    Value Fields(const char* columna) { return filas[columna]; }
    Value Fields(const QString& columna) { return filas[columna]; }

  private:
    Database base;
    Recordset filas;
};
