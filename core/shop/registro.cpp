/*
 * Deletes a row and sorts the failures: a read-only, changed or locked one gives false, others
 * become a FatalError meant for the log alone.
 */
#include "core/shop/registro.h"

#include "core/state/fatalerror.h"
#include "platform/data/database.h"

bool BorrarRegistro(Recordset& filas) {
    try {
        filas.remove();
        return true;
    } catch (const DatabaseError& error) {
        if (error.isOneOf(
                {DatabaseError::ReadOnly, DatabaseError::ChangedByAnother, DatabaseError::RowLocked}))
            return false;
        throw FatalError("Critical error while updating recordset: " + error.description, {.shown = false});
    }
}
