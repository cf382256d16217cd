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

std::optional<int> MostradorDeDepartamento(const Database& tienda, const Value& departamento,
                                           const Value& suyo) {
    auto tiene = MostradorCon("mbd.departments", "code", departamento, suyo);
    if (!tiene && !suyo.isNull()) tiene = int(suyo.whole());
    const qint64 numero = departamento.whole();
    if (numero >= 1 && numero <= qint64(std::size(ColumnasDepartamento))) {
        const QString suyos =
            u" from articulo where borrado=0 and codi_fam in (select codi_fam from fam_code where"
            " %1<>0)"_qs.arg(QLatin1String(ColumnasDepartamento[numero - 1]));
        const auto hay = [&](const QString& sql) { return !tienda.value(sql, {*tiene}).isNull(); };
        // A counter of the shop that has no articles now may get them yet, or again next season. It has lost
        // them when most of those that the scale still sells there lie on others.
        const auto espera = [&] {
            if (!hay("select 1 from seccion where borrado=0 and secc_maqui=?") ||
                hay("select 1 from articulo where borrado=0 and secc_maqui=?"))
                return false;
            const ServerRows items =
                ConexionBalanza.query("select code from mbd.items where code>0 and counter=?", {*tiene});
            size_t perdidos = 0;
            for (const auto item : items)
                perdidos +=
                    !tienda.value("select 1 from articulo where borrado=0 and codigo=?", {item[0]}).isNull();
            return perdidos * 2 <= items.size();
        };
        if (tiene && (hay("select 1" + suyos + " and secc_maqui=?") || espera())) return tiene;
        for (Recordset& fila :
             tienda.query("select secc_maqui" + suyos + " group by 1 order by count(*) desc,1"))
            if (!ConexionBalanza.query("select 1 from mbd.counters where code=?", {fila[0]}).isEmpty())
                return int(fila[0].whole());
    }
    return tiene ? tiene : PrimerMostrador();
}
