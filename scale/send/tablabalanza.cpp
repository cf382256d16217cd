#include "scale/send/tablabalanza.h"

#include "platform/text/codepage.h"

namespace {

// An article may stand there once for each of its PLUs or counters, which must stay different.
bool esDeUnaFila(const char* columna) { return !qstricmp(columna, "plu") || !qstricmp(columna, "counter"); }

}  // namespace

bool yaVale(const Value& hay, const Value& nuevo) {
    if (hay == nuevo) return true;
    if (hay.isNull() || nuevo.isNull()) return false;
    return hay.text() == fromAnsi(toAnsi(nuevo.text()));
}

TablaBalanza::TablaBalanza(const char* tabla, const QList<const char*>& clave, std::optional<Values> codigos)
    : tabla(tabla), columnasClave(clave), codigos(std::move(codigos)) {}

const ServerRows& TablaBalanza::leidas() const {
    if (filas) return *filas;
    QString sql = "select * from " + QLatin1String(tabla);
    if (codigos) sql += u" where %1 in (%2)"_qs.arg(columnasClave[0], valueMarks(codigos->size()));
    filas = ConexionBalanza.query(sql, codigos.value_or(Values()));
    for (size_t i = 0; i < filas->size(); ++i) {
        Values clave;
        for (const char* columna : columnasClave) clave += (*filas)[i][columna];
        const QString junta = textoDeClave(clave);
        if (lugares.contains(junta)) {
            repetidas[junta] += i;
        } else {
            lugares.insert(junta, i);
        }
    }
    return *filas;
}

bool TablaBalanza::contiene(const Values& clave) const {
    leidas();
    const QString junta = textoDeClave(clave);
    return lugares.contains(junta) || escritas.contains(junta);
}

Value TablaBalanza::valor(const Values& clave, const char* columna) const {
    leidas();
    const QString junta = textoDeClave(clave);
    for (const auto& [nombre, valor] : escritas.value(junta))
        if (qstricmp(nombre, columna) == 0) return valor;
    const auto lugar = lugares.constFind(junta);
    return lugar == lugares.cend() ? Value() : (*filas)[*lugar][columna];
}

bool TablaBalanza::vale(const Values& clave, const ColumnValue& columna) const {
    const bool primera = yaVale(valor(clave, columna.name), columna.value);
    if (repetidas.isEmpty()) return primera;
    const QList<size_t> demas = repetidas.value(textoDeClave(clave));
    const auto igual = [&](size_t lugar) { return yaVale((*filas)[lugar][columna.name], columna.value); };
    return esDeUnaFila(columna.name) ? primera || std::ranges::any_of(demas, igual)
                                     : primera && std::ranges::all_of(demas, igual);
}

void TablaBalanza::escribir(const Values& clave, const Columns& valores, const Columns& soloNuevas) {
    Columns columnas;
    for (qsizetype i = 0; i < clave.size(); ++i) columnas.append({columnasClave[i], clave[i]});
    const bool nueva = !contiene(clave);
    if (nueva) {
        ConexionBalanza.insert(tabla, {columnas + valores + soloNuevas});
    } else {
        const auto igual = [&](const auto& columna) { return vale(clave, columna); };
        if (std::all_of(valores.begin(), valores.end(), igual)) return;
        ConexionBalanza.update(tabla, columnas, valores);
    }
    escritas.insert(textoDeClave(clave),
                    nueva ? valores + soloNuevas : valores + escritas.value(textoDeClave(clave)));
}

void TablaBalanza::escribir(const QList<FilaEnvio>& juntas) {
    QList<Columns> altas, cambios, deUnaFila;
    QMap<QString, Values> renovadas;  // codes, by what is set beside their values
    for (const auto& [codigo, valores, comoNueva] : juntas) {
        Columns fila{{columnasClave[0], codigo}};
        if (!contiene({codigo})) {
            altas += fila + valores;
            continue;
        }
        QStringList vacias = comoNueva ? demasComoNuevas(valores) : QStringList();
        for (const ColumnValue& columna : valores) {
            if (vale({codigo}, columna)) continue;
            if (columna.value.isNull())
                vacias += QLatin1String(columna.name) + "=default";
            else if (esDeUnaFila(columna.name) && repetidas.contains(textoDeClave({codigo})))
                deUnaFila += Columns{fila[0], columna};
            else
                fila += columna;
        }
        if (fila.size() > 1) cambios += fila;
        if (!vacias.isEmpty()) renovadas[vacias.join(u',')] += codigo;
    }
    filas.reset();  // also where an error leaves some of them written
    lugares.clear();
    repetidas.clear();
    escritas.clear();
    ConexionBalanza.insert(tabla, altas);
    ConexionBalanza.update(tabla, cambios);
    for (const Columns& una : deUnaFila)
        ConexionBalanza.execute(
            u"update %1 set %2=? where %3=? limit 1"_qs.arg(tabla, una[1].name, una[0].name),
            {una[1].value, una[0].value});
    for (const auto& [vacias, renovados] : renovadas.asKeyValueRange())
        ConexionBalanza.execute(u"update %1 set %2 where %3 in (%4)"_qs.arg(tabla, vacias, columnasClave[0],
                                                                            valueMarks(renovados.size())),
                                renovados);
}

// Every column that isn't told, as an assignment of its default.
QStringList TablaBalanza::demasComoNuevas(const Columns& valores) const {
    QStringList demas;
    for (const QString& columna : ConexionBalanza.names.columnNames(tabla)) {
        const auto es = [&](const char* nombre) {
            return columna.compare(QLatin1String(nombre), Qt::CaseInsensitive) == 0;
        };
        if (leidas().hasColumn(columna) && std::ranges::none_of(columnasClave, es) &&
            std::ranges::none_of(valores, es, &ColumnValue::name))
            demas += columna + "=default";
    }
    return demas;
}

QString textoDeClave(const Values& clave) {
    QString junta;
    for (const Value& valor : clave) junta += valor.text() + u'|';
    return junta;
}
