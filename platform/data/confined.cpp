/*
 * Sets an authorizer on the file's SQLite handle for the life of an object; SQLite asks it about
 * each action while it compiles a statement.
 */
#include "platform/data/confined.h"

#include "platform/data/connection.h"
#include "platform/data/database.h"

namespace {

// These tell something about what their argument names; with others an argument sets something.
bool onlyTells(const char* pragma) {
    for (const char* name : {"table_info", "table_xinfo", "index_list", "index_info", "quick_check"})
        if (qstricmp(pragma, name) == 0) return true;
    return false;
}

int decide(void*, int action, const char* first, const char* second, const char*, const char*) {
    switch (action) {
        case SQLITE_ATTACH:
        case SQLITE_DETACH:
        case SQLITE_TRANSACTION:
        case SQLITE_SAVEPOINT:
            return SQLITE_DENY;
        case SQLITE_PRAGMA:
            return !second || onlyTells(first) ? SQLITE_OK : SQLITE_DENY;
        case SQLITE_FUNCTION:
            return qstricmp(second, "load_extension") == 0 ? SQLITE_DENY : SQLITE_OK;
        default:
            return SQLITE_OK;
    }
}

}  // namespace

// The handle is shared, so the limits hold for all code that uses this file meanwhile.
Confined::Confined(const Database& database) : connection(Connection::of(database.path())) {
    sqlite3_set_authorizer(connection->handle, decide, nullptr);
}

Confined::~Confined() { sqlite3_set_authorizer(connection->handle, nullptr, nullptr); }
