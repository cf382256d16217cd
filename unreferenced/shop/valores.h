#pragma once
#include "platform/data/database.h"
#include "platform/text/records.h"

inline void CerrarBaseDatos(Database& base) { base.close(); }

inline int ValorCasilla(int valor) { return valor != 0 ? 1 : 0; }  // 1 for a ticked check box

// "05-03-2024" -> "05/03/24", by places
inline QString FormatearFechaBarras(const QString& fecha) {
    return cut(fecha, 1, 2) + '/' + cut(fecha, 4, 2) + '/' + fecha.right(2);
}
