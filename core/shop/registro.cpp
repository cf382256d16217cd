#include "core/shop/registro.h"

#include "core/state/fatalerror.h"
#include "platform/data/database.h"

namespace {

bool editarBorrar(const std::function<void()>& operation, std::initializer_list<int> refusals) {
    try {
        operation();
        return true;
    } catch (const DatabaseError& error) {
        if (error.isOneOf(refusals)) return false;
        throw FatalError("Critical error while updating recordset: " + error.description, {.shown = false});
    }
}

}  // namespace

bool EditarRegistro(Recordset& filas) {
    const auto edit = [&] {
        const Transaction wait(
            filas.database());  // an edit alone takes no lock and would meet it at update()
        filas.edit();
    };
    return editarBorrar(edit,
                        {DatabaseError::ReadOnly, DatabaseError::ChangedByAnother, DatabaseError::RowLocked,
                         DatabaseError::NoCurrentRow, DatabaseError::NoRecordset});
}

bool BorrarRegistro(Recordset& filas) {
    return editarBorrar([&] { filas.remove(); },
                        {DatabaseError::ReadOnly, DatabaseError::ChangedByAnother, DatabaseError::RowLocked});
}
