/*
 * Sums today's sales from one table, with one of two queries chosen by whether the user is bound
 * to a counter. Both return code, name and amount in that order, so one loop reads either.
 */
#include "core/shop/ventas.h"

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"

namespace {

constexpr const char* porMostrador =
    "select codi_ident, (select nombre from seccion s where s.codi_ident=g.codi_ident and s.borrado=0),"
    " sum(pesetas) from gtsecs g where fecha>=? and fecha<? group by codi_ident order by codi_ident";
constexpr const char* deUnMostrador =
    "select codi_sub, max(txt_sub), sum(pesetas) from gtsecs where fecha>=? and fecha<? and codi_ident=?"
    " group by codi_sub order by codi_sub";

}  // namespace

QList<VentaDeHoy> VentasDeHoy() {
    const int mostrador = MostradorUsuario();
    const QDate hoy = QDate::currentDate();
    // The values follow the order of the question marks. The end is tomorrow, exclusive, so times
    // during today count too.
    Values valores{hoy, hoy.addDays(1)};
    if (mostrador != 0) valores.append(mostrador);
    const Database tienda = Tienda();
    QList<VentaDeHoy> ventas;
    for (Recordset& fila : tienda.query(mostrador != 0 ? deUnMostrador : porMostrador, valores))
        ventas.append({int(fila[0].whole()), fila[1].text().trimmed(), fila[2].number()});
    return ventas;
}
