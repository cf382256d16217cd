#include "unreferenced/shop/recordnet.h"

#include "core/log/log.h"
#include "core/shop/tienda.h"

RecordNet::RecordNet() : base(Tienda()) {}

void RecordNet::OpenRecordset(const QString& sql, const Values& valores) {
    try {
        filas = base.query(sql, valores);
    } catch (const DatabaseError& error) {
        EscribirLog("RecordNet: " + error.description + " --> " + sql);
    }
}
