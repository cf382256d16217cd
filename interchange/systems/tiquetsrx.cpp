/*
 * Appends tickets as fixed-width records and marks them. ExportarTiquetsRx picks the folder and
 * the tickets, LectorTiquets hands them over one by one, and escribir() sends their lines, the
 * link's records and the marks through one TicketAppender. ValoresTique and ValoresLinea hold the
 * formatted fields that both kinds of record draw on. The appender is committed once, after the
 * last ticket.
 */
#include "interchange/systems/tiquetsrx.h"

#include <QFileInfo>
#include <cmath>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "interchange/marks/appender.h"
#include "interchange/records/registro.h"
#include "interchange/records/tiquets.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

using namespace campo;

const QString carpetaEnlace = "c:\\vostren\\corvane";
// A group is the code (6), the quantity (5), the sign (1) and the amount (9).
constexpr int gruposPorRegistro = 4, largoGrupo = 21;

// These names index the columns of the list below, so both have to keep the same order.
enum DeCabecera { Nume, Seccion, Vended, Codcli, Fecha, Hora, Typtic, Importe, Descuento, TipoPago, Factura };
const QString deCabecera =
    "c.nume,c.seccion,c.vended,c.codcli,c.fecha,c.hora,c.typtic,c.importe,c.descuento,c.tipopago,c.factura";

enum DeLinea { Code, Amount, Units, Weight, Price, DescuentoLinea };
const QString deLinea = "t.code,t.amount,t.units,t.weight,t.price,t.descuento";

CualesTiquets seleccion(bool todos, QDate dia) {
    CualesTiquets cuales;
    if (dia.isValid()) {
        cuales.cabeceras = "c.d_fecha>=? and c.d_fecha<?";
        cuales.valores = {dia, dia.addDays(1)};
    } else if (todos) {
        cuales.cabeceras = "1";
    } else if (Marcas.EnlaceDervaline) {
        cuales.orden = "val(substr(c.factura,-6))";
    } else {
        // With "is not", a null typtic passes too; "<>" would drop it.
        cuales.cabeceras += " and cast(c.typtic as integer) is not 14";
    }
    if (todos) cuales.lineas = "1";
    cuales.lineas += " and t.lincan='0' and t.amount<>0";
    return cuales;
}

// The defaults are what a line of a ticket with a total of 0 keeps: its code, and zeros for the
// rest.
struct ValoresLinea {
    QString codigo, cantidadTotales = "000000", cantidadEnlace = "00000";
    QString signo = "0", importe = "000000000", descuento = "000000";

    ValoresLinea(const Values& fila, bool tiqueCero) : codigo(cifras(fila[Code].number(), 6)) {
        if (tiqueCero) return;
        const double euros = fila[Amount].number(), unidades = fila[Units].number();
        // Units go before weight. When both are 0, the amount is divided by the price: 5.00 at
        // 4.00 gives 1.25. A price of 0 is never divided by and leaves the quantity at 0.
        double cantidad = unidades != 0 ? unidades : fila[Weight].number();
        if (cantidad == 0 && fila[Price].isTrue()) cantidad = roundHalfEven(euros / fila[Price].number(), 3);
        // 3 units give 3000 here but 3 in the link's field, whereas 1.25 by weight gives 1250 in
        // both. The link's quantity is unsigned; signo follows the amount.
        cantidadTotales = conSigno(cantidad * 1000, 6);
        cantidadEnlace = cifras(std::fabs(unidades != 0 ? unidades : cantidad * 1000), 5);
        if (euros < 0) signo = "1";
        importe = cifras(std::fabs(euros) * 100, 9);
        descuento = cifras(roundHalfEven(fila[DescuentoLinea].number(), 3) * 1000, 6);
    }
};

// What all records of a ticket have in common.
struct ValoresTique {
    // The key has 7 digits, or 8 with EnlaceDervaline, where the last six characters of factura
    // replace the ticket number. Seller 123 becomes "0123" and then "23".
    ValoresTique(const Values& fila, QDate dia)
        : fila(fila),
          dia(dia),
          mostrador(cifras(fila[Seccion].number(), 2)),
          numero(cifras(fila[Nume].number(), 5)),
          cliente(cifras(fila[Codcli].number(), 5)),
          clave(mostrador +
                (Marcas.EnlaceDervaline ? cifras(leadingNumber(fila[Factura].text().right(6)), 6) : numero)),
          vendedor(cifras(fila[Vended].number(), 4).mid(2, 2)),
          fecha(digits(dia.year() * 10000 + dia.month() * 100 + dia.day(), 8)),
          hora(horaCorta(fila[Hora].text())),
          importe(fila[Importe].number()),
          descuento(importe == 0 ? 0 : roundHalfEven(fila[Descuento].number(), 2)) {}

    QString ficheroTotales() const {
        // October is the tenth character, "A", so counter 1 on the 15th gives "BL00115A.TOT".
        return "BL0" + mostrador + fecha.right(2) + QLatin1Char("123456789ABC"[dia.month() - 1]) + ".TOT";
    }

    // clang-format off
    QString lineaTotales(int orden, const ValoresLinea& linea) const {
        // The positions up to cliente count with the key of 7; the longer key moves those after it
        // by one. The positions of the added fields already allow for that.
        QString texto =
            clave +                  //  1
            digits(orden, 3) +       //  8
            linea.codigo +           // 11
            linea.cantidadTotales +  // 17
            linea.importe +          // 23
            vendedor +               // 32
            fecha +                  // 34
            hora +                   // 42
            cliente;                 // 46
        if (Marcas.EnlaceDervaline)  // whose key is one longer
            texto +=
                QChar(fila[Typtic].whole() == 14 ? u'1' : u'0') +               // 52
                cifras(fila[TipoPago].number(), 1) +                            // 53
                cifras(descuento * 1000, 6) +                                   // 54
                linea.descuento;                                                // 60
        return texto;
    }

    QString registroRx(int orden, const QStringList& grupos) const {
        // Missing groups are filled up, so the time stays at 121: two groups are followed by 42
        // zeros. orden counts from 0 here. A total of 0 gets "1", as a negative one does. 17 May
        // 2024 ends the record as "170524".
        return
            mostrador + u"LA" + mostrador + u'B' +                           //   1
            numero +                                                         //   8
            cliente + u"00" +                                                //  13
            digits(orden, 2) +                                               //  20
            QChar(importe > 0 ? u'0' : u'1') +                               //  22
            cifras(std::fabs(importe) * 100, 9) +                            //  23
            cifras(fila[Vended].number(), 5) +                               //  32
            grupos.join(QString()) +                                         //  37
            QString((gruposPorRegistro - grupos.size()) * largoGrupo, u'0') +
            hora +                                                           // 121
            fecha.right(2) + fecha.mid(4, 2) + fecha.mid(2, 2);              // 125
    }
    // clang-format on

    const Values& fila;
    const QDate dia;
    // Initialised in the order of declaration: clave needs mostrador and numero, and descuento
    // needs importe.
    const QString mostrador, numero, cliente, clave, vendedor, fecha, hora;
    const double importe, descuento;
};

// False: it stays pending.
bool escribir(const TiquetLeido& leido, const QString& carpeta, TicketAppender& salida) {
    const Values& cabecera = leido.cabecera;
    const auto dia = regional().readDate(cabecera[Fecha].text());
    // The date names the totals file, so without a readable one nothing of the ticket is written
    // or marked.
    if (!dia) {
        EscribirLog(u"ExportarTiquetsRx: el tique %1 tiene una fecha errónea: %2"_qs.arg(
            cabecera[Nume].text(), cabecera[Fecha].text()));
        return false;
    }
    const ValoresTique tique(cabecera, *dia);
    const QString totales = carpeta + u'/' + tique.ficheroTotales();
    QStringList grupos;
    for (const Values& fila : leido.lineas) {
        const ValoresLinea linea(fila, tique.importe == 0);
        grupos.append(linea.codigo + linea.cantidadEnlace + linea.signo + linea.importe);
        salida.writeLine(totales, tique.lineaTotales(int(grupos.size()), linea));
    }
    if (Marcas.EnlaceCorvane) {
        const QString rx = carpeta + u"/rx.txt";
        salida.write(rx, {});  // a ticket without lines makes it too
        // Six lines make record 0 with four groups and record 1 with two.
        for (int i = 0; i < grupos.size(); i += gruposPorRegistro)
            salida.writeLine(rx, tique.registroRx(i / gruposPorRegistro, grupos.mid(i, gruposPorRegistro)));
    }
    // The marks go through the same appender as the lines, before endTicket() closes the ticket.
    leido.marcar(std::bind_front(&TicketAppender::mark, &salida));
    salida.endTicket();
    return true;
}

}  // namespace

bool ExportarTiquetsRx(bool todos, QDate dia) {
    if (Marcas.EnlaceCorvane) makeFolder(carpetaEnlace);
    // The link's folder is used for shop number 0 with the link on; otherwise it is the shop's
    // own.
    const QString carpeta =
        Marcas.EnlaceCorvane && Estado.NumeroTienda == 0 ? resolvePath(carpetaEnlace) : CarpetaTienda();
    const Database tienda = AbrirBaseDatos();
    TicketAppender salida(tienda);
    LectorTiquets tiquets(tienda, deCabecera, deLinea, seleccion(todos, dia));
    // A missing folder matters only when there are tickets to write.
    if (tiquets.hay() && !isFolder(carpeta)) throw FileError(carpeta, "no existe la carpeta de la tienda");
    bool escritos = true;
    const bool recorridos = tiquets.recorrer([&](const TiquetLeido& tiquet) {
        // Returning true keeps one bad ticket from stopping the rest; the &= remembers it for the
        // result.
        escritos &= escribir(tiquet, carpeta, salida);
        return true;
    });
    // Also reached when recorrer() gives false, so the tickets written until then are committed.
    salida.commit();
    return recorridos && escritos;
}
