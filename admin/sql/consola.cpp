#include "admin/sql/consola.h"

#include <array>

#include "admin/sql/dialecto.h"
#include "core/shop/basedatos.h"
#include "core/shop/registro.h"
#include "core/shop/tienda.h"
#include "database/upgrade/nulos.h"
#include "platform/data/confined.h"

namespace {

bool isQuery(const QString& sql) {
    const std::array words = {"select", "with", "values", "pragma", "explain"};
    return std::any_of(words.begin(), words.end(),
                       [&](const char* word) { return sql.startsWith(word, Qt::CaseInsensitive); });
}

int change(const Database& base, const QString& sql) {
    if (sql.startsWith("alter", Qt::CaseInsensitive)) QuitarIndicesNulos(base);
    const Confined typed(base);
    return base.execute(sql);
}

}  // namespace

ResultadoSql EjecutarSql(const QString& sql) {
    const QString statement = TraducirSql(sql);
    ResultadoSql result;
    if (isQuery(statement)) {
        const Database base = AbrirBaseDatos(true);
        const Confined typed(base);
        result.filas = base.query(statement);
        return result;
    }
    const Database base = AbrirBaseDatos();
    const char* const structure = "pragma schema_version";
    const Value before = base.value(structure);
    result.cambiadas = storeTogether(base, [&](const Database&) { return change(base, statement); });
    result.estructura = !(base.value(structure) == before);
    return result;
}

int BorrarFilasSql(const QString& sql) {
    return storeTogether(AbrirBaseDatos(), [&](const Database& base) {
        Recordset rows = [&] {
            const Confined typed(base);
            return base.query(TraducirSql(sql));
        }();
        int deleted = 0;
        for (Recordset& row : rows) {
            if (!BorrarRegistro(row))
                throw DatabaseError(DatabaseError::ReadOnly, "these rows cannot be deleted");
            ++deleted;
        }
        return deleted;
    });
}
