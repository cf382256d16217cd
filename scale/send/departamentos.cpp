#include "scale/send/departamentos.h"

#include "database/master/familias.h"
#include "scale/link/conexion.h"

std::optional<int> MostradorCon(const char* tabla, const char* clave, const Value& numero,
                                const Value& suyo) {
    const ServerRows filas = ConexionBalanza.query(
        u"select counter from %1 where %2=? and counter in (select code from mbd.counters)"
        " order by counter<=>? desc,counter limit 1"_qs.arg(QLatin1String(tabla), QLatin1String(clave)),
        {numero, suyo});
    return filas.isEmpty() ? std::nullopt : std::optional(int(filas[0][0].whole()));
}

namespace {

bool hayEnBalanza(const char* sql, int mostrador) {
    return !ConexionBalanza.query(QLatin1String(sql), {mostrador}).isEmpty();
}

// The counters of the scale that sell a department's articles, the one with most of them first. Families that
// it shares with others, such as bags, count only if it has no articles of its own.
QList<int> mostradoresQueVenden(const Database& tienda, qint64 departamento) {
    QList<int> venden;
    if (departamento < 1 || departamento > qint64(std::size(ColumnasDepartamento))) return venden;
    QStringList departamentos;
    for (const char* columna : ColumnasDepartamento)
        departamentos += u"(coalesce(%1,0)<>0)"_qs.arg(QLatin1String(columna));
    const QString suya = departamentos[departamento - 1], sola = departamentos.join(u'+') + "=1";
    for (const QString& condicion :
         QStringList{suya + " and " + sola + ") group by 1 order by count(*) desc,1",
                     suya + ") group by 1 order by 1"}) {
        if (!venden.isEmpty()) break;
        for (Recordset& fila : tienda.query("select secc_maqui from articulo where borrado=0 and codi_fam in"
                                            " (select codi_fam from fam_code where " +
                                            condicion))
            if (hayEnBalanza("select 1 from mbd.counters where code=?", int(fila[0].whole())))
                venden += int(fila[0].whole());
    }
    return venden;
}

// A counter of the shop that has no articles now may get them yet, or again next season. It has lost them
// when most of those that the scale still sells there lie on others.
bool espera(const Database& tienda, int mostrador) {
    const auto hay = [&](const char* sql, const Value& cual) { return !tienda.value(sql, {cual}).isNull(); };
    if (!hay("select 1 from seccion where borrado=0 and secc_maqui=?", mostrador) ||
        hay("select 1 from articulo where borrado=0 and secc_maqui=?", mostrador))
        return false;
    const ServerRows items =
        ConexionBalanza.query("select code from mbd.items where code>0 and counter=?", {mostrador});
    size_t perdidos = 0;
    for (const auto item : items)
        perdidos += hay("select 1 from articulo where borrado=0 and codigo=?", item[0]);
    return perdidos * 2 <= items.size();
}

}  // namespace

std::optional<int> MostradorDeDepartamento(const Database& tienda, const Value& departamento) {
    const auto tiene = MostradorCon("mbd.departments", "code", departamento);
    const QList<int> venden = mostradoresQueVenden(tienda, departamento.whole());
    if (tiene && (venden.isEmpty() || venden.contains(*tiene) || espera(tienda, *tiene))) return tiene;
    for (const int mostrador : venden)
        if (!hayEnBalanza("select 1 from mbd.departments where counter=?", mostrador)) return mostrador;
    return venden.isEmpty() ? PrimerMostrador() : venden[0];
}
