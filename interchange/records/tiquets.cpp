/*
 * Reads the chosen tickets with their lines and passes them one by one to the caller's function.
 * recorrer() cuts the chosen row ids into lots; for each lot recorrerLote() reads the lines, then
 * the headers, and joins them by the header's row id. The lines handed out are remembered across
 * the lots.
 */
#include "interchange/records/tiquets.h"

#include <QHash>

#include "core/state/estado.h"

namespace {

constexpr int tiquetsPorLote = 200;

// json_each makes rows of the list, and its key is the place in it, which keeps the chosen order.
// In SQLite a cross join also fixes the join order, so the list leads.
const QString delLote = " from json_each(?) lote cross join cabecera c on c.rowid=lote.value";

// Another counter or seller may have a ticket of the same number in the same second.
const QString conLineas =
    " cross join tickets t on t.nume=c.nume and t.date=c.fecha and t.hour=c.hora and t.typtic=c.typtic"
    " and t.numbal=c.balanza and coalesce(cast(t.secc as integer)=cast(c.seccion as integer),1)"
    " and coalesce(cast(t.vendor as integer)=cast(c.vended as integer),1)";

}  // namespace

// The selects built in the constructor end with the row id, which is why back() gives it.
void TiquetLeido::marcar(const std::function<void(const ExportMark&, qint64)>& marca) const {
    marca(CabeceraExportada, cabecera.back().whole());
    for (const Values& linea : lineas) marca(LineaExportada, linea.back().whole());
}

// `elegidos` uses `consulta` and `tienda`, so these must stay declared before it in the class.
LectorTiquets::LectorTiquets(const Database& tienda, const QString& deCabecera, const QString& deLinea,
                             const CualesTiquets& cuales)
    : consulta(u"select c.rowid from cabecera c where %1 order by %2,c.rowid"_qs.arg(cuales.cabeceras,
                                                                                     cuales.orden)),
      tienda(tienda),
      consultaCabeceras(u"select %1,c.rowid%2 order by lote.key"_qs.arg(deCabecera, delLote)),
      consultaLineas(
          u"select %1,c.rowid,t.rowid%2%3 where %4 order by lote.key,cast(t.numlin as integer),t.rowid"_qs
              .arg(deLinea, delLote, conLineas, cuales.lineas)),
      elegidos(tienda, consulta, cuales.valores) {}

bool LectorTiquets::recorrer(const Paso& paso) {
    QStringList lote;
    for (qint64 quedan = elegidos.count(); const Values& elegido : elegidos) {
        lote.append(elegido[0].text());
        // The last row closes a lot that isn't full: 450 tickets come as 200, 200 and 50.
        if (--quedan > 0 && lote.size() < tiquetsPorLote) continue;
        if (!recorrerLote(std::exchange(lote, {}), paso)) return false;
    }
    return true;
}

bool LectorTiquets::recorrerLote(const QStringList& filas, const Paso& paso) {
    const Values lote{QString(u'[' + filas.join(u',') + u']')};
    QHash<qint64, QList<Values>> lineas;  // by their header's row
    for (const Values& linea : Scan(tienda, consultaLineas, lote))
        if (esNueva(size_t(linea.back().whole()))) lineas[linea[linea.size() - 2].whole()].append(linea);
    for (const Values& cabecera : Scan(tienda, consultaCabeceras, lote)) {
        eventos.step();
        // Tested between tickets, so the caller gets each one whole or not at all.
        if (Estado.CierrePendiente || Estado.PasadaDetenida()) return false;
        // The header is passed by reference and `paso` must not keep it. A header without lines
        // comes with an empty list.
        if (!paso({cabecera, lineas.take(cabecera.back().whole())})) return false;
    }
    return true;
}

// Marks may come later, and two headers that nothing tells apart must not both get the same lines.
bool LectorTiquets::esNueva(size_t linea) {
    // The row id is the index. Nothing resets the flags, so a second pass with the same object
    // would find no lines.
    if (linea >= repartidas.size()) repartidas.resize(linea + 1);
    const bool nueva = !repartidas[linea];
    repartidas[linea] = true;
    return nueva;
}
