#include "scale/collect/filas.h"

#include "database/schema/tables.h"

namespace {

using Tipos = QHash<QString, Column>;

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
    constexpr double exacto = 9007199254740992;  // larger whole numbers have gaps
    if (tipo == ColumnType::Byte) return {0, 255};
    if (tipo == ColumnType::Integer) return {-32768, 32767};
    if (tipo == ColumnType::Long) return {-2147483648, 2147483647};
    return {-exacto, exacto};
}

Value ajustado(const Column& columna, const Value& valor) {
    if (columna.type == ColumnType::Text) {
        const QString texto = valor.text().left(columna.size > 0 ? columna.size : 255);
        return texto.isEmpty() && !columna.allowEmpty ? Value(" ") : Value(texto);
    }
    const auto [menor, mayor] = limitesDe(columna.type);
    return valor.isNumber() && (valor.number() < menor || valor.number() > mayor) ? Value(0) : valor;
}

}  // namespace

void AnadirFila(const Database& tienda, const char* tabla, const Columns& columnas) {
    const Tipos& tipos = tiposDe(tabla);
    QString nombres, marcas;
    Values valores;
    for (const auto& [nombre, valor] : columnas) {
        nombres += (nombres.isEmpty() ? "[" : ",[") + QLatin1String(nombre) + u']';
        marcas += marcas.isEmpty() ? "?" : ",?";
        valores += ajustado(tipos.value(QString::fromLatin1(nombre).toLower()), valor);
    }
    tienda.execute("insert into " + QLatin1String(tabla) + u'(' + nombres + ") values(" + marcas + u')',
                   valores);
}

double MayorNumero(const char* tabla, const char* columna) {
    return limitesDe(tiposDe(tabla).value(QString::fromLatin1(columna).toLower()).type).mayor;
}
