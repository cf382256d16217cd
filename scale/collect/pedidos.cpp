/*
 * Exports orders and counted quantities from the scale's database to text files of the shop. The
 * public functions run inside `conBalanza`, which checks the link and turns a failure into a log
 * entry, a closed connection and a notice. The work inside reads the scale, writes the file and
 * changes the scale last, so a failed write leaves the scale's data as it was.
 */
#include "scale/collect/pedidos.h"

#include "core/log/log.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/collect/vaciado.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/motivo.h"
#include "scale/link/texto.h"

namespace {

// "000077W00003250JAMON": article, by weight or by units, grams or units, name.
QString lineaArticulo(const ServerRows::Row& fila) {
    // A true saleform means by units. A quantity of 3.25 by weight gives W00003250 in grams, and
    // 12 by units gives U00000012.
    const bool pesado = !fila["saleform"].isTrue();
    const double cantidad = fila["quantity"].number() * (pesado ? 1000 : 1);
    return digits(fila["code"].whole(), 6) + (pesado ? u'W' : u'U') + digits(Value(cantidad).whole(), 8) +
           AdaptarTextoCapturado(fila["name"].text()).text();
}

// Rewrites the whole file, with the old lines in front if they are kept. A missing file counts as
// empty; without `conservar`, an empty list empties the file.
void anadirAFichero(const QString& nombre, const QStringList& nuevas, bool conservar) {
    const QString fichero = FicheroTienda(nombre);
    const QStringList antes = conservar && isPlainFile(fichero) ? readTextLines(fichero) : QStringList();
    replaceTextLines(fichero, antes + nuevas);
}

// Written first and marked on the scale afterwards: a break between the two exports an order twice and never
// loses it.
void recogerPedidos(const char* clase, const QString& fichero) {
    if (!TieneTabla("orders") || !TieneTabla("orderlines")) return;
    QStringList lineas;
    QList<qint64> pedidos;
    for (const auto pedido : ConexionBalanza.query(
             "select id from mbd.orders where kind=? and status='C' order by id", {clase})) {
        // Noted even if the order has no lines, so that it gets its mark too.
        pedidos += pedido["id"].whole();
        // The left join keeps a line whose article is no longer in items; it goes out without a
        // name.
        for (const auto fila : ConexionBalanza.query(
                 "select l.itemcode as code,l.quantity as quantity,i.saleform as saleform,i.name as name "
                 "from mbd.orderlines l left join mbd.items i on i.code=l.itemcode "
                 "where l.idorder=? order by l.itemcode",
                 {pedidos.last()}))
            lineas += lineaArticulo(fila);
    }
    if (pedidos.isEmpty()) return;
    anadirAFichero(fichero, lineas, true);
    // Goes by the ids that were read, not by status: an order that reaches 'C' meanwhile waits for
    // the next call.
    for (const qint64 pedido : pedidos)
        ConexionBalanza.execute("update mbd.orders set status='D' where id=?", {pedido});
}

// The column name is joined into the SQL, as a parameter can't stand for a name. Pass only
// literals.
void recogerCantidades(const char* columna, const QString& fichero) {
    const QLatin1String cantidad(columna);
    // Once, also where the scale holds an article twice: what is subtracted reaches both rows.
    const ServerRows articulos =
        ConexionBalanza.query("select distinct code,saleform,name," + cantidad +
                              " as quantity from mbd.items where " + cantidad + "<>0 order by code");
    QStringList lineas;
    for (const auto articulo : articulos) lineas += lineaArticulo(articulo);
    // One setting rules both sides. If the scale's counts are reduced after the export, the file
    // must keep its earlier lines; if they run on, the new figures replace the old ones.
    const bool reiniciar = Parametros.BorrarInventarioRecogida;
    anadirAFichero(fichero, lineas, reiniciar);
    // An article written with 12.5 that has reached 14 by now keeps 1.5.
    if (!reiniciar) return;
    // Only what was written goes: the scale may have counted on meanwhile.
    for (const auto articulo : articulos)
        ConexionBalanza.execute(
            "update mbd.items set " + cantidad + "=round(" + cantidad + "-?,3) where code=?",
            {articulo["quantity"], articulo["code"]});
}

// `nombre` only serves the log. Steps finished before a failure aren't undone here.
template <class Trabajo>
void conBalanza(const char* nombre, Trabajo trabajo) {
    Switch_mode();
    if (Estado.EstadoEnlace != 0) {
        Estado.ErrorComunicacion = 1;
        return;
    }
    try {
        trabajo();
    } catch (const Failure& error) {  // of the scale's database, or of the files
        EscribirLog(u"Error en %1: %2"_qs.arg(QLatin1String(nombre), QString::fromUtf8(error.what())));
        CerrarConexionBalanza();
        AvisarFallo(Motivo(error));
    }
}

}  // namespace

void RecogerPedidosSolicitud() {
    conBalanza("RecogerPedidosSolicitud", [] { recogerPedidos("R", "pedido.txt"); });
}

void RecogerPedidosRecogida() {
    conBalanza("RecogerPedidosRecogida", [] { recogerPedidos("P", "recogida.txt"); });
}

void RecogerInventarioStock() {
    // Both share one call, so a failure in the inventory leaves the stock for another time.
    conBalanza("RecogerInventarioStock", [] {
        recogerCantidades("inventory", "inventario.txt");
        recogerCantidades("stock", "stock.txt");
    });
}
