#pragma once
#include <QStringList>

#include "platform/data/value.h"

// Some tables of the scale keep a checksum in each row. `fiscal.cfg` names them, each with the columns that
// enter it:  htickets,number,dattim,netamount

struct TablaFiscal {
    QString Tabla;  // as written, like the columns
    QStringList Campos;
};
QList<TablaFiscal> LeerTablasFiscales();  // none without the file

// Whether every row that has a checksum matches it. Needs the link to the scale; ServerError, also for a
// table or column that the scale lacks.
bool VerificarTablaFiscal(const TablaFiscal& tabla);

// What is digested of a row with these values.
QString TextoFiscal(const QStringList& campos, const Values& valores, const QString& sufijo);
QString CalcularSHA256(const QString& texto);
