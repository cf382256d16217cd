#pragma once
#include "platform/data/value.h"

struct DatoDbase {
    QString campo;
    QString texto;       // for a field of characters or numbers
    Value momento = {};  // for a date field
};

// Changes fields of the first record of a dBASE table, and the date in its header; all other bytes stay.
// FileError, and the file as it was, when a field is missing or its value doesn't fit.
void CambiarPrimerRegistroDbase(const QString& ruta, const QList<DatoDbase>& datos);
