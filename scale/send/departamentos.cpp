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

bool hayEnBalanza(const char* sql, const Values& valores) {
    return !ConexionBalanza.query(QLatin1String(sql), valores).isEmpty();
}

struct Venta {
    qint64 propios = 0;  // articles of families that no other department has, unlike bags
    bool libre = false;  // without departments and sellers
    int mostrador = 0;
    auto orden() const { return std::tuple(propios, libre, -mostrador); }
};

// The counters of the scale that sell a department's articles, the one that needs it most first.
QList<Venta> ventas(const Database& tienda, qint64 departamento, bool nuevo) {
    QList<Venta> ventas;
    if (departamento < 1 || departamento > qint64(std::size(ColumnasDepartamento))) return ventas;
    QStringList suyos;
    for (const char* columna : ColumnasDepartamento)
        suyos += u"(coalesce(%1,0)<>0)"_qs.arg(QLatin1String(columna));
    for (Recordset& fila : tienda.query(
             u"select secc_maqui,sum(codi_fam in (select codi_fam from fam_code where %1=1)) from articulo"
             " where borrado=0 and codi_fam in (select codi_fam from fam_code where %2) group by 1"_qs.arg(
                 suyos.join(u'+'), suyos[departamento - 1]))) {
        const int mostrador = int(fila[0].whole());
        if (!hayEnBalanza("select 1 from mbd.counters where code=?", {mostrador})) continue;
        const bool libre =
            !hayEnBalanza("select 1 from mbd.departments where counter=?", {mostrador}) &&
            (nuevo ||
             !hayEnBalanza("select 1 from mbd.vendorkeys where counter=? and vendor<8000", {mostrador}));
        // One for self-service works without.
        if (!nuevo && libre &&
            hayEnBalanza("select 1 from mbd.counterfamilies where countercode=?", {mostrador}) &&
            hayEnBalanza("select 1 from mbd.items where counter=? and code>0 limit 1", {mostrador}))
            continue;
        ventas.append({fila[1].whole(), libre, mostrador});
    }
    std::ranges::sort(ventas, std::greater(), &Venta::orden);
    return ventas;
}

bool esDeTienda(const Database& tienda, int mostrador) {
    return !tienda.value("select 1 from seccion where borrado=0 and secc_maqui=?", {mostrador}).isNull();
}

// A counter of the shop that has no articles now may get them yet, or again next season. It has lost them
// when most of those that the scale still sells there lie on others.
bool espera(const Database& tienda, int mostrador) {
    if (!esDeTienda(tienda, mostrador) ||
        !tienda.value("select 1 from articulo where borrado=0 and secc_maqui=?", {mostrador}).isNull())
        return false;
    QSet<qint64> vivos;
    for (Recordset& articulo : tienda.query("select codigo from articulo where borrado=0"))
        vivos += articulo[0].whole();
    const ServerRows items =
        ConexionBalanza.query("select code from mbd.items where code>0 and counter=?", {mostrador});
    size_t perdidos = 0;
    for (const auto item : items) perdidos += vivos.contains(item[0].whole());
    return perdidos * 2 <= items.size();
}

// A department leaves a counter that sells its articles only for a new one where a scale stands. The first
// department stays, and so does one with a seller who was taken over from there or has sold most there.
bool cede(const Database& tienda, const Value& departamento, int suyo, int otro) {
    const char* const vendedor =
        "select 1 from vendedor where borrado=0 and dpto=? and ? in (secc_maqui, (select secc_maqui from"
        " gtvend where ident_vend=vendedor.ident_vend group by 1 order by sum(tiquets) desc limit 1))";
    return hayEnBalanza("select 1 from mbd.scales where counter=?", {otro}) &&
           !hayEnBalanza("select 1 from mbd.counterfamilies where countercode=?", {otro}) &&
           hayEnBalanza("select 1 from mbd.departments where counter=? and code<?", {suyo, departamento}) &&
           tienda.value(vendedor, {departamento, suyo}).isNull();
}

}  // namespace

std::optional<int> MostradorDeDepartamento(const Database& tienda, const Value& departamento) {
    const auto tiene = MostradorCon("mbd.departments", "code", departamento);
    // One that lies on a counter that the shop doesn't have looks for a place, as a new one does.
    const bool nuevo = !tiene || !esDeTienda(tienda, *tiene);
    const QList<Venta> venden = ventas(tienda, departamento.whole(), nuevo);
    if (venden.isEmpty()) return tiene ? tiene : PrimerMostrador();
    const auto& [propios, libre, mejor] = venden[0];
    if (!tiene) return mejor;
    // A wrong number for the shop's counter makes it forget the others, which still sell.
    if (!esDeTienda(tienda, mejor)) return tiene;
    bool vende = false;
    for (const Venta& venta : venden) {
        if (MostradorCon("mbd.departments", "code", departamento, venta.mostrador) != venta.mostrador)
            continue;
        if (venta.propios > 0)
            return propios > venta.propios && cede(tienda, departamento, venta.mostrador, mejor)
                       ? mejor
                       : venta.mostrador;
        vende = true;
    }
    if (propios > 0 && libre) return mejor;
    // While a counter sells something of its first department, that one doesn't leave it.
    const bool queda = vende ? !hayEnBalanza("select 1 from mbd.departments where counter=? and code<?",
                                             {*tiene, departamento})
                             : espera(tienda, *tiene);
    return !queda && (propios > 0 || libre) ? mejor : *tiene;
}
