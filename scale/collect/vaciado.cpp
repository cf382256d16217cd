/*
 * Empties tables of the scale's database mbd, each under its own condition, once a one-row select
 * has shown that the table is there.
 */
#include "scale/collect/vaciado.h"

#include "core/log/log.h"
#include "scale/link/conexion.h"

bool TieneTabla(const QString& tabla) {
    constexpr int noExiste = 1146;
    const auto mirar = [&] { ConexionBalanza.query("select 1 from mbd." + tabla + " limit 1"); };
    // Only 1146, the server's error for an unknown table, is matched as absence.
    if (ConexionBalanza.takes(mirar, [](const ServerError& error) { return error.number == noExiste; }))
        return true;
    EscribirLog("La balanza no tiene la tabla " + tabla);
    return false;
}

void VaciarTabla(const TablaBorrable& borrable) {
    const QLatin1String tabla(borrable.tabla);
    if (!TieneTabla(tabla)) return;
    EscribirLog("mbd." + tabla);
    ConexionBalanza.execute("delete from mbd." + tabla + " where " + QLatin1String(borrable.condicion));
}
