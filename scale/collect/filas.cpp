/*
 * Builds and runs the inserts into the shop's tables, fitting each value to its column on the way.
 * Column types come from the schema and statements are built once per list of columns; both are
 * kept in static tables for the next rows.
 */
#include "scale/collect/filas.h"

#include "database/schema/tables.h"

namespace {

using Tipos = QHash<QString, Column>;

// Keys are in lower case, so callers may write a column's name in any case.
const Tipos& tiposDe(const QString& tabla) {
    static QHash<QString, Tipos> conocidos;
    Tipos& tipos = conocidos[tabla];
    if (tipos.isEmpty())
        for (const ShopColumn& columna : shopTable(tabla).columns)
            tipos.insert(columna.column.name.toLower(), columna.column);
    return tipos;
}

struct Limites {
    double menor, mayor;
};

Limites limitesDe(ColumnType tipo) {
    if (tipo == ColumnType::Byte) return {0, 255};
    if (tipo == ColumnType::Integer) return {-32768, 32767};
    if (tipo == ColumnType::Long) return {-2147483648, 2147483647};
    return {-MayorExacto, MayorExacto};
}

// Text is cut to the column's size, or to 255 if it has none, and an empty one becomes a space
// where the column forbids it. A number out of range becomes 0, as 40000 does in an Integer
// column; a value that isn't a number passes unchanged.
Value ajustado(const Column& columna, const Value& valor) {
    if (columna.type == ColumnType::Text) {
        const QString texto = valor.text().left(columna.size > 0 ? columna.size : 255);
        return texto.isEmpty() && !columna.allowEmpty ? Value(" ") : Value(texto);
    }
    const auto [menor, mayor] = limitesDe(columna.type);
    return valor.isNumber() && (valor.number() < menor || valor.number() > mayor) ? Value(0) : valor;
}

// The statement for one list of columns, and their types.
struct Insercion {
    const char* tabla;
    std::vector<const char*> nombres = {};
    std::vector<Column> tipos = {};
    QString sql = {};
};

// There are a handful, used for every ticket; literals are told apart by their address.
const Insercion& insercionDe(const char* tabla, const Columns& columnas) {
    static std::vector<Insercion> conocidas;
    for (const Insercion& conocida : conocidas)
        if (conocida.tabla == tabla &&
            std::ranges::equal(conocida.nombres, columnas, {}, {}, &ColumnValue::name))
            return conocida;
    Insercion nueva{tabla};
    QStringList nombres;
    for (const ColumnValue& columna : columnas) {
        nueva.nombres.push_back(columna.name);
        nueva.tipos.push_back(tiposDe(tabla).value(QString::fromLatin1(columna.name).toLower()));
        nombres += quotedName(columna.name);
    }
    nueva.sql =
        u"insert into %1(%2) values(%3)"_qs.arg(tabla, nombres.join(u','), valueMarks(nombres.size()));
    // The reference holds until the next new statement, which may move the vector's contents, so
    // use it at once.
    return conocidas.emplace_back(std::move(nueva));
}

}  // namespace

void AnadirFila(const Database& tienda, const char* tabla, const Columns& columnas) {
    const Insercion& insercion = insercionDe(tabla, columnas);
    Values valores;
    valores.reserve(columnas.size());
    // Types and values are paired by position, which holds because insercionDe matched the same
    // names in the same order.
    for (qsizetype i = 0; i < columnas.size(); ++i)
        valores += ajustado(insercion.tipos[size_t(i)], columnas[i].value);
    tienda.execute(insercion.sql, valores);
}

double MayorNumero(const char* tabla, const char* columna) {
    return limitesDe(tiposDe(tabla).value(QString::fromLatin1(columna).toLower()).type).mayor;
}
