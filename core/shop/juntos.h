#pragma once
#include "core/state/estado.h"
#include "platform/data/database.h"

// Changes of the shop database in use that belong together: `change` gets it open and tells its result; all
// is stored then, or nothing after an error.
template <class Change>
auto storeTogether(Change change) {
    const Database shop = Database::open(Rutas.RutaBaseDatos);
    Transaction transaction(shop);
    const auto result = change(shop);
    transaction.commit();
    return result;
}

// The same, with a result for a shop that can't be written now: read-only, or kept by another program.
template <class Result, class Change>
Result storeTogetherOr(Result blocked, Change change) {
    try {
        return storeTogether(change);
    } catch (const DatabaseError& error) {
        const int number = error.number;
        if (number == DatabaseError::ReadOnly || number == DatabaseError::RowLocked ||
            number == DatabaseError::ChangedByAnother)
            return blocked;
        throw;
    }
}
