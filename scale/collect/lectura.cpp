/*
 * Reads tickets from the scale in groups, each with its header, payments and lines. LeerGrupo
 * takes the headers first, then fetches payments and lines for all their ids in one query each and
 * hands the rows out by id. ConsultarIds and EjecutarIds put the list of ids at the end of a
 * statement, so the text given to them must end with the column that is compared.
 */
#include "scale/collect/lectura.h"

#include <cmath>
#include <cstdio>

#include "scale/link/conexion.h"
#include "scale/link/texto.h"

namespace {

// Every group has the same number of places, so that one prepared statement serves all of them; a smaller
// group repeats its last id.
const QString lugares = " in (" + valueMarks(TiquesPorGrupo) + ")";

// Ids 7 and 9 fill the places as 7, 9, 9, 9 and so on; repeats change nothing in an `in` list. The
// list must not be empty, because its last id is the filler, and ids beyond `TiquesPorGrupo` are
// left out.
Values enLugares(const QList<qint64>& ids) {
    Values valores;
    for (int i = 0; i < TiquesPorGrupo; ++i) valores += ids.value(i, ids.last());
    return valores;
}

// The status goes before the mode, so an annulled ticket is one whatever its mode. Otherwise a
// `workmode` of 2 gives 6 with `netstat` L and 3 without it.
int tipoDeTique(const ServerRows::Row& fila) {
    const QString estado = fila["status"].text();
    if (estado == u"X" || estado == u"R") return RegTique::Anulado;
    return int(fila["workmode"].whole()) + (fila["netstat"].text() == u"L" ? 4 : 1);
}

// Only the date in front of it has one form on all scales: "10:15", "10:15:22" and "10:15:22.0" are the same.
QTime leerHora(const QString& texto) {
    // Parts that the text lacks stay 0, so "10:15" is read as 10:15:00. A time that can't exist
    // becomes midnight rather than an invalid one.
    int hora = 0, minuto = 0, segundo = 0;
    std::sscanf(qPrintable(texto), "%2d:%2d:%2d", &hora, &minuto, &segundo);
    return QTime::isValid(hora, minuto, segundo) ? QTime(hora, minuto, segundo) : QTime(0, 0);
}

RegTique leerCabecera(const ServerRows::Row& fila) {
    RegTique tique;
    tique.id = fila["id"].whole();
    tique.momento = fila["dattim"].text();
    // A date that can't be read stays invalid here; CotejarTique answers `Falta` for it and
    // ComprobarTique refuses it, quoting `momento`.
    tique.fecha = QDate::fromString(tique.momento.left(10), Qt::ISODate);
    tique.hora = leerHora(tique.momento.mid(11));
    tique.nume = int(fila["number"].whole());
    tique.seccion = int(fila["countercode"].whole());
    tique.balanza = int(fila["scalecode"].whole());
    tique.vended = int(fila["vendorcode"].whole());
    tique.typtic = tipoDeTique(fila);
    tique.enRed = fila["netstat"].text() != u"L";
    tique.cliente = int(fila["customercode"].whole());
    tique.bruto = fila["grossamount"].number();
    tique.descuento = fila["discount"].number();
    tique.importe = fila["netamount"].number();
    tique.peso = fila["totalweight"].number();
    tique.unidades = int(fila["totalunits"].whole());
    tique.codbar = fila["barcode"].text().trimmed();
    tique.lote = fila["lot"].text().trimmed();
    tique.factura = fila["invoiceno"].text().trimmed();
    tique.tiqueOrigen = int(fila["originnumber"].whole());
    return tique;
}

RegLineaTique leerLinea(const ServerRows::Row& fila) {
    RegLineaTique linea;
    linea.numlin = int(fila["linenumber"].whole());
    linea.Code = int(fila["itemcode"].whole());
    linea.plu = int(fila["plu"].whole());
    linea.nombre = AdaptarTextoCapturado(fila["shortname"].text()).text();
    linea.familia = int(fila["familycode"].whole());
    linea.porUnidades = fila["saleform"].isTrue();
    linea.cancelada = fila["cancelled"].isTrue();
    linea.precio = fila["price"].number();
    linea.peso = fila["weight"].number();
    linea.unidades = fila["units"].number();
    linea.bruto = fila["grossamount"].number();
    linea.descuento = fila["discount"].number();
    linea.importe = fila["netamount"].number();
    linea.tipoIva = int(fila["vatcode"].whole());
    // Kept as a value and not as a number, so that a missing rate can be told from a rate of 0.
    linea.porcentajeIva = fila["percentage"];
    linea.reservado = int(fila["reserved"].whole());
    return linea;
}

}  // namespace

ServerRows ConsultarIds(const QString& sql, const QList<qint64>& ids, const QString& orden) {
    return ConexionBalanza.query(sql + lugares + orden, enLugares(ids));
}

void EjecutarIds(const QString& sql, const QList<qint64>& ids) {
    // ConsultarIds has no such check, so its callers must see to it that there are ids.
    if (!ids.isEmpty()) ConexionBalanza.execute(sql + lugares, enLugares(ids));
}

// Gives the tickets after the id `desde`, in order of id. To go on, pass the last id received; an
// empty group means there are no more.
std::vector<RegTique> LeerGrupo(Recogido recogido, qint64 desde) {
    std::vector<RegTique> grupo;
    QList<qint64> ids;
    QHash<qint64, size_t> lugar;
    // The nulls are asked for by name because a comparison with null isn't true in SQL, and such
    // tickets would be missed.
    const QString sql =
        u"select id,number,countercode,scalecode,vendorcode,dattim,netstat,workmode,status,customercode,"
        "grossamount,discount,netamount,totalweight,totalunits,barcode,lot,invoiceno,originnumber "
        "from mbd.htickets where id>? and %1 and (status is null or status<>'S') order by id limit %2"_qs
            .arg(recogido == Recogido::Si ? "captured='*'" : "(captured is null or captured<>'*')")
            .arg(TiquesPorGrupo);
    for (const auto fila : ConexionBalanza.query(sql, {desde})) {
        grupo.push_back(leerCabecera(fila));
        ids += grupo.back().id;
        lugar.insert(ids.last(), grupo.size() - 1);
    }
    if (ids.isEmpty()) return grupo;

    // The scale writes them last: where they are all there, the lines are too. A ticket has one method of
    // payment in the shop: that of the largest part.
    QHash<qint64, double> mayor;
    const ServerRows pagos = ConsultarIds(
        "select idhticket,paymethod,amount,handedover,changegiven from mbd.paytickets where idhticket", ids);
    for (const auto fila : pagos) {
        RegTique& tique = grupo[lugar[fila["idhticket"].whole()]];
        const double parte = std::fabs(fila["amount"].number());
        // Starting from -1 lets even a payment of 0 set the method. Sizes are compared without
        // sign, so refunds work alike: of -5 and -20 the second decides. Between equal parts the
        // first one read stays.
        if (parte > mayor.value(tique.id, -1)) {
            mayor[tique.id] = parte;
            tique.tipoPago = int(fila["paymethod"].whole());
        }
        // Stays without a value if there are no payments, which cuadra and coincide tell apart
        // from a paid sum of 0.
        tique.pagado = tique.pagado.value_or(0) + fila["amount"].number();
        tique.entregado += fila["handedover"].number();
        tique.cambio += fila["changegiven"].number();
    }

    // Must stay after the payments: lines read before them could be incomplete although the
    // payments already cover the ticket. The order by line number settles which line is the first,
    // and codigoBarras uses that one.
    const ServerRows lineas = ConsultarIds(
        "select idhticket,linenumber,itemcode,plu,shortname,familycode,saleform,price,weight,units,"
        "grossamount,discount,netamount,vatcode,percentage,cancelled,reserved from mbd.ltickets where "
        "idhticket",
        ids, " order by idhticket,linenumber");
    for (const auto fila : lineas) grupo[lugar[fila["idhticket"].whole()]].lineas.push_back(leerLinea(fila));
    return grupo;
}
