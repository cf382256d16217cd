#pragma once
#include <type_traits>

#include "core/state/estado.h"
#include "platform/data/database.h"

// The shop database in use, for reading. One try: 3045 while another program holds the file.
//
//   for (Recordset& fila : Tienda().query("select * from iva")) ...
inline Database Tienda() { return Database::open(Rutas.RutaBaseDatos); }

// The values of a send flag (tran_plu, tran_cli ...). `Enviado`: the scales have the row as it is. Anything
// else: it waits for the next send. Some records get an empty flag (`NoEnviado`) or a blank one, which mean
// the same as `PorEnviar`. `Enviando` marks the rows that a run has begun with: whoever changes one meanwhile
// puts another value in its place, and so it waits for the next. `Intentado`: it waits too, but a send has
// been tried since it was changed. `Rechazado`: a whole send could not bring it to the scales. It goes with
// the next one, and calls for none.
inline constexpr const char* Enviado = "*";
inline constexpr const char* Intentado = "+";
inline constexpr const char* Rechazado = ")";
inline constexpr const char* Enviando = ">";
inline constexpr const char* PorEnviar = "-";
inline constexpr const char* NoEnviado = "";

// Stores changes that belong together. `change` gets the open shop and may return a result. When it returns,
// all is stored; when it throws, nothing. The first form is for a file that the caller has open.
template <class Change>
auto storeTogether(const Database& shop, Change change) {
    Transaction transaction(shop);
    if constexpr (std::is_void_v<decltype(change(shop))>) {
        change(shop);
        transaction.commit();
    } else {
        auto result = change(shop);
        transaction.commit();
        return result;
    }
}

template <class Change>
auto storeTogether(Change change) {
    return storeTogether(Tienda(), change);
}

// The same, with the result for a shop that can't be written now because it is read-only or another program
// keeps it.
template <class Result, class Change>
Result storeTogetherOr(Result blocked, Change change) {
    try {
        return storeTogether(change);
    } catch (const DatabaseError& error) {
        if (error.isOneOf(
                {DatabaseError::ReadOnly, DatabaseError::RowLocked, DatabaseError::ChangedByAnother}))
            return blocked;
        throw;
    }
}
