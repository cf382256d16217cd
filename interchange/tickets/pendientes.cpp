#include "interchange/tickets/pendientes.h"

#include <QSet>

#include "core/state/estado.h"

namespace {

// "--" is what older versions left on a ticket that they were building.
const QString deCabeceras =
    "select %1 from cabecera c where c.reserv3 in ('NO','--') order by val(c.nume),c.rowid";

// Each counter and each seller may number its tickets by itself.
const QString deLineas =
    "select %1 from cabecera c cross join tickets t where c.rowid=? and t.nume=c.nume and t.date=c.fecha "
    "and t.hour=c.hora and t.typtic=c.typtic and t.numbal=c.balanza and val(t.secc)=val(c.seccion) "
    "and val(t.vendor)=val(c.vended) and %2 order by val(t.numlin),t.rowid";

}  // namespace

TiquetsPendientes::TiquetsPendientes(const Database& tienda, Registro cabecera, Registro linea, Lineas cuales)
    : tienda(tienda),
      filaCabecera(cabecera.columna("c.rowid")),
      numero(cabecera.columna("c.nume")),
      filaLinea(linea.columna("t.rowid")),
      consultaCabeceras(deCabeceras.arg(cabecera.columnas())),
      // "+" keeps the search off the marks' index: a whole year may be pending.
      consultaLineas(deLineas.arg(linea.columnas(),
                                  cuales == SoloNO ? u"+t.reserv3='NO'"_qs : u"t.reserv3 is not 'SI'"_qs)),
      cabeceras(tienda, consultaCabeceras) {}

bool TiquetsPendientes::recorrer(const std::function<bool(const TiquetPendiente&)>& paso) {
    const ExportMark marcaCabecera{"cabecera", "reserv3"}, marcaLinea{"tickets", "reserv3"};
    // Marks may come later, and two headers that nothing tells apart must not both get the same lines.
    QSet<qint64> repartidas;
    double numeroActual = 0;
    for (const Values& cabecera : cabeceras) {
        if (Estado.CierrePendiente || Estado.PasadaDetenida()) return false;
        if (const double suyo = cabecera[numero].number(); suyo != std::exchange(numeroActual, suyo))
            repartidas.clear();
        TiquetPendiente tiquet{cabecera, {}, {{marcaCabecera, cabecera[filaCabecera].whole()}}};
        for (const Values& linea : Scan(tienda, consultaLineas, {cabecera[filaCabecera]})) {
            const qint64 fila = linea[filaLinea].whole();
            if (repartidas.contains(fila)) continue;
            repartidas.insert(fila);
            tiquet.lineas.append(linea);
            tiquet.marcas.append({marcaLinea, fila});
        }
        if (!paso(tiquet)) return false;
    }
    return true;
}
