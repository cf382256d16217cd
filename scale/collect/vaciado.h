#pragma once
#include <QString>

// Some scales lack some tables; that is no failure, but it stands in the log.
bool TieneTabla(const QString& tabla);

struct TablaBorrable {
    const char* tabla;
    const char* condicion = "1=1";
};
void VaciarTabla(const TablaBorrable& borrable);
