/*
 * Looks a ticket up by its number, date, time, scale, type, seller, section and `onoff`, first in
 * the shop's database and then in the archive for its date. EstaGuardado stops at the existence of
 * a header, while CotejarTique also compares contents and ends with the receipt. The receipt
 * functions and that last lookup share the key of claveRecibo.
 */
#include "scale/collect/cotejo.h"

#include <cmath>

#include "scale/collect/filas.h"

namespace {

const QString deLaCabecera =
    " from cabecera where nume=?1 and fecha=?2 and hora=?3 and balanza=?4 and typtic=?5 and vended=?6"
    " and val(seccion)=?7 and onoff=?8";
// It reuses ?1 to ?7 of the header's condition, so one list of values serves a statement that
// joins both.
const QString deLasLineas =
    " from tickets where nume=?1 and date=?2 and hour=?3 and numbal=?4 and typtic=?5 and vendor=?6"
    " and val(secc)=?7";

// The order here is that of the marks ?1 to ?8 above, so change them together.
Values senas(const RegTique& tique, const TextosTique& textos) {
    return {textos.nume,   textos.fecha,  textos.hora,   tique.balanza,
            textos.typtic, textos.vended, tique.seccion, textos.onoff};
}

// Number 12, section 1, scale 3, seller 4 and type 1 give "2024-03-05 10:15:22 12 1 3 4 1".
// Another order or format would no longer find the receipts already written.
QString claveRecibo(const RegTique& tique) {
    QString clave = tique.fecha.toString(Qt::ISODate) + u' ' + tique.hora.toString(Qt::ISODate);
    for (const int numero : {tique.nume, tique.seccion, tique.balanza, tique.vended, tique.typtic})
        clave += u' ' + QString::number(numero);
    return clave;
}

bool mismoImporte(double uno, double otro) { return std::fabs(uno - otro) < 0.0005; }

// `guardado`: its lines, amount, method of payment and what was handed over.
bool coincide(Recordset& guardado, const RegTique& tique) {
    if (qint64(tique.lineas.size()) > guardado[0].whole() ||
        !mismoImporte(guardado[1].number(), tique.importe))
        return false;
    // Without payments read from the scale there is nothing more to compare.
    if (!tique.pagado) return true;
    const double entregado = guardado[3].number();
    // With the same amount handed over the method must agree. With less on the scale it isn't
    // compared, because the payment that decided it may be gone: 20 against a stored 50 passes, 60
    // doesn't.
    if (mismoImporte(entregado, tique.entregado)) return guardado[2].whole() == tique.tipoPago;
    return std::fabs(tique.entregado) < std::fabs(entregado);
}

}  // namespace

bool EstaGuardado(const Database& tienda, const RegTique& tique, const TextosTique& textos,
                  MesesArchivados& archivo) {
    static const QString sql = "select 1" + deLaCabecera;
    const Values valores = senas(tique, textos);
    if (!tienda.value(sql, valores).isNull()) return true;
    return archivo.busca(tique.fecha, [&](const Database& mes) { return !mes.value(sql, valores).isNull(); });
}

void AnotarRecibo(const Database& tienda, const RegTique& tique) {
    AnadirFila(tienda, "recibos",
               {{"tique", claveRecibo(tique)},
                {"lineas", qint64(tique.lineas.size())},
                {"importe", tique.importe},
                {"tipoPago", tique.tipoPago},
                {"entregado", tique.entregado}});
}

void QuitarRecibo(const Database& tienda, const RegTique& tique) {
    tienda.execute("delete from recibos where tique=?", {claveRecibo(tique)});
}

Cotejo CotejarTique(const Database& tienda, const RegTique& tique, MesesArchivados& archivo) {
    if (!tique.fecha.isValid()) return Cotejo::Falta;
    Cotejo resultado = Cotejo::Falta;
    // Several rows can match the key and one equal row is enough. A differing row is remembered
    // through all three searches, but counts only if none of them finds an equal one.
    const auto consta = [&](const Database& base, const QString& sql, const Values& valores) {
        for (Recordset& guardado : base.query(sql, valores)) {
            if (coincide(guardado, tique)) return true;
            resultado = Cotejo::Distinto;
        }
        return false;
    };
    static const QString venta =
        "select (select count(*)" + deLasLineas + "),importe,tipoPago,cantidadEntre" + deLaCabecera;
    const Values valores = senas(tique, TextosTique(tique));
    const auto enMes = [&](const Database& mes) { return consta(mes, venta, valores); };
    const bool igual = consta(tienda, venta, valores) || archivo.busca(tique.fecha, enMes) ||
                       consta(tienda, "select lineas,importe,tipoPago,entregado from recibos where tique=?",
                              {claveRecibo(tique)});
    return igual ? Cotejo::Igual : resultado;
}
