/*
 * Opens the shop database on construction and holds the rows of a query; a failed query is logged
 * with its SQL, not thrown.
 */
#include "core/shop/recordnet.h"

#include "core/log/log.h"
#include "core/state/estado.h"

RecordNet::RecordNet() : base(Database::open(Rutas.RutaBaseDatos)) {}

void RecordNet::OpenRecordset(const QString& sql, const Values& valores) {
    try {
        filas = base.query(sql, valores);
    } catch (const DatabaseError& error) {
        EscribirLog("RecordNet: " + error.description + " --> " + sql);
    }
}
