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

// The counters of the scale that sell a department's articles, the one with most of them first.
QList<int> mostradoresQueVenden(const Database& tienda, qint64 departamento) {
    QList<int> venden;
    if (departamento < 1 || departamento > qint64(std::size(ColumnasDepartamento))) return venden;
    for (Recordset& fila : tienda.query(
             u"select secc_maqui from articulo where borrado=0 and codi_fam in (select codi_fam from"
             " fam_code where %1<>0) group by 1 order by count(*) desc,1"_qs.arg(
                 QLatin1String(ColumnasDepartamento[departamento - 1]))))
        if (!ConexionBalanza.query("select 1 from mbd.counters where code=?", {fila[0]}).isEmpty())
            venden += int(fila[0].whole());
    return venden;
}

}  // namespace

std::optional<int> MostradorDeDepartamento(const Database& tienda, const Value& departamento,
                                           const Value& suyo) {
    const QList<int> venden = mostradoresQueVenden(tienda, departamento.whole());
    const auto tiene = MostradorCon("mbd.departments", "code", departamento, suyo);
    const auto propio = suyo.isNull() ? tiene : std::optional(int(suyo.whole()));
    for (const auto& uno : {tiene, propio})
        if (uno && (venden.isEmpty() || venden.contains(*uno))) return uno;
    return venden.isEmpty() ? PrimerMostrador() : venden[0];
}
