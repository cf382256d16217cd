#pragma once
#include <QString>

#include "platform/data/recordset.h"

// One statement of the administrator on the shop database, in the older dialect. It reaches no other file.
// DatabaseError.

struct ResultadoSql {
    Recordset filas;          // of a query, read-only
    int cambiadas = -1;       // rows that another statement has changed
    bool estructura = false;  // it has changed the tables themselves
};
ResultadoSql EjecutarSql(const QString& sql);

// Deletes the rows that the query finds, all or none; how many.
int BorrarFilasSql(const QString& sql);
