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

Value entre(qint64 minimo, qint64 maximo, const Value& valor) {
    return valor.number() < double(minimo) || valor.number() > double(maximo) ? Value(0) : valor;
}

Value ajustado(const Column& columna, const Value& valor) {
    switch (columna.type) {
        case ColumnType::Text: {
            const QString texto = valor.text().left(columna.size > 0 ? columna.size : 255);
            return texto.isEmpty() && !columna.allowEmpty ? Value(" ") : Value(texto);
        }
        case ColumnType::Byte:
            return entre(0, 255, valor);
        case ColumnType::Integer:
            return entre(-32768, 32767, valor);
        case ColumnType::Long:
            return entre(-2147483648, 2147483647, valor);
        default:
            return valor;
    }
}

}  // namespace

void AnadirFila(const Database& tienda, const char* tabla, const QList<ValorColumna>& columnas) {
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
