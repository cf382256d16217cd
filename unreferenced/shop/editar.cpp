#include "unreferenced/shop/editar.h"

#include "core/state/fatalerror.h"
#include "platform/data/database.h"

bool EditarRegistro(Recordset& filas) {
    try {
        const Transaction wait(
            filas.database());  // an edit alone takes no lock and would meet it at update()
        filas.edit();
        return true;
    } catch (const DatabaseError& error) {
        if (error.isOneOf({DatabaseError::ReadOnly, DatabaseError::ChangedByAnother, DatabaseError::RowLocked,
                           DatabaseError::NoCurrentRow, DatabaseError::NoRecordset}))
            return false;
        throw FatalError("Critical error while updating recordset: " + error.description, {.shown = false});
    }
}
