#include "interchange/systems/tiquetsrx.h"

#include <QFileInfo>
#include <cmath>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "interchange/marks/appender.h"
#include "interchange/records/registro.h"
#include "platform/data/scan.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

using campo::cifras;

const QString carpetaEnlace = "c:\\vostren\\corvane";
const ExportMark marcaCabecera{"cabecera", "reserv3"}, marcaLinea{"tickets", "reserv3"};
constexpr int gruposPorRegistro = 4, largoGrupo = 21;
constexpr int tiquesPorLote = 200;  // read at once; events come in between

// clang-format off
enum Columna {
    Cabecera, Nume, Seccion, Vended, Codcli, Fecha, Hora, Typtic, Importe, Descuento, TipoPago, Factura,
    Linea, Code, Amount, Units, Weight, Price, DescuentoLinea,
};
constexpr char columnas[] =
    "c.rowid, c.nume, c.seccion, c.vended, c.codcli, c.fecha, c.hora, c.typtic, c.importe, c.descuento,"
    " c.tipopago, c.factura, l.rowid, l.code, l.amount, l.units, l.weight, l.price, l.descuento";
// clang-format on

// The headers' rows, in their order.
Scan seleccionar(const Database& tienda, bool todos, QDate dia) {
    QString cuales = "1", orden = "cast(nume as integer)";
    Values valores;
    if (dia.isValid()) {
        cuales = "d_fecha>=? and d_fecha<?";
        valores = {dia, dia.addDays(1)};
    } else if (!todos) {
        cuales = "reserv3 in ('NO','--')";
        if (Marcas.EnlaceDervaline)
            orden = "val(substr(factura,-6))";
        else
            cuales += " and cast(typtic as integer) is not 14";
    }
    return Scan(tienda, u"select rowid from cabecera where %1 order by %2,rowid"_qs.arg(cuales, orden),
                valores);
}

// A row for each line to write, and one for a ticket that has none. Another counter or seller may have a
// ticket of the same number in the same second.
Scan leerTiques(const Database& tienda, const QStringList& cabeceras, bool todos) {
    return Scan(tienda,
                u"select %1 from json_each(?) lote cross join cabecera c on c.rowid=lote.value"
                " left join tickets l on l.nume=c.nume and l.date=c.fecha"
                " and l.numbal=c.balanza and l.hour=c.hora and l.typtic=c.typtic"
                " and coalesce(cast(l.secc as integer)=cast(c.seccion as integer),1)"
                " and coalesce(cast(l.vendor as integer)=cast(c.vended as integer),1)"
                " and l.lincan='0' and l.amount<>0 %2"
                " order by lote.key, cast(l.numlin as integer), l.rowid"_qs.arg(
                    columnas, todos ? "" : "and +l.reserv3='NO'"),
                {QString(u'[' + cabeceras.join(u',') + u']')});
}

struct ValoresLinea {
    QString codigo, cantidadTotales = "000000", cantidadEnlace = "00000";
    QString signo = "0", importe = "000000000", descuento = "000000";

    ValoresLinea(const Values& fila, bool tiqueCero) : codigo(cifras(fila[Code].number(), 6)) {
        if (tiqueCero) return;
        const double euros = fila[Amount].number(), unidades = fila[Units].number();
        double cantidad = unidades != 0 ? unidades : fila[Weight].number();
        if (cantidad == 0 && fila[Price].isTrue()) cantidad = roundHalfEven(euros / fila[Price].number(), 3);
        const double milesimas = std::fabs(cantidad) * 1000;
        cantidadTotales = cantidad < 0 ? QString(u'-' + cifras(milesimas, 5)) : cifras(milesimas, 6);
        cantidadEnlace = cifras(unidades != 0 ? std::fabs(unidades) : milesimas, 5);
        if (euros < 0) signo = "1";
        importe = cifras(std::fabs(euros) * 100, 9);
        descuento = cifras(roundHalfEven(fila[DescuentoLinea].number(), 3) * 1000, 6);
    }
};

// What all records of a ticket have in common.
struct ValoresTique {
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
          hora(horaDe(fila[Hora].text())),
          importe(fila[Importe].number()) {}

    static QString horaDe(const QString& texto) {
        return cifras(leadingNumber(texto) * 100 + leadingNumber(texto.mid(texto.indexOf(u':') + 1)), 4);
    }

    QString ficheroTotales() const {
        return "BL0" + mostrador + fecha.right(2) + QLatin1Char("123456789ABC"[dia.month() - 1]) + ".TOT";
    }

    // clang-format off
    QString lineaTotales(int orden, const ValoresLinea& linea) const {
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
                cifras(roundHalfEven(fila[Descuento].number(), 2) * 1000, 6) +  // 54
                linea.descuento;                                                // 60
        return texto;
    }

    QString registroRx(int orden, const QStringList& grupos) const {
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

    const Values fila;
    const QDate dia;
    const QString mostrador, numero, cliente, clave, vendedor, fecha, hora;
    const double importe;
};

class SalidaRx {
  public:
    explicit SalidaRx(const Database& tienda) : salida(tienda) {}

    void comprobarCarpeta() const {
        if (!QFileInfo(carpeta).isDir()) throw FileError(carpeta, "no existe la carpeta de la tienda");
    }

    // False: the program is to close.
    bool escribir(Scan filas) {
        for (Value cabecera; const Values& fila : filas) {
            if (fila[Cabecera] != cabecera) {
                cabecera = fila[Cabecera];
                cerrarTique();
                if (Estado.CierrePendiente) return completa = false;
                empezar(fila);
            }
            anadir(fila);
        }
        cerrarTique();
        return true;
    }

    // False: not all tickets were written.
    bool terminar() {
        salida.commit();
        return completa;
    }

  private:
    void empezar(const Values& fila) {
        const auto dia = regional().readDate(fila[Fecha].text());
        if (!dia) {
            EscribirLog(u"ExportarTiquetsRx: el tique %1 tiene una fecha errónea: %2"_qs.arg(
                fila[Nume].text(), fila[Fecha].text()));
            completa = false;
            return;
        }
        tique.emplace(fila, *dia);
        totales = carpeta + u'/' + tique->ficheroTotales();
    }

    void anadir(const Values& fila) {
        if (!tique || fila[Linea].isNull() || !esNueva(size_t(fila[Linea].whole()))) return;
        const ValoresLinea linea(fila, tique->importe == 0);
        grupos.append(linea.codigo + linea.cantidadEnlace + linea.signo + linea.importe);
        salida.writeLine(totales, tique->lineaTotales(int(grupos.size()), linea));
        salida.mark(marcaLinea, fila[Linea].whole());
    }

    void cerrarTique() {
        if (!tique) return;
        if (Marcas.EnlaceCorvane)
            for (int i = 0; i < grupos.size(); i += gruposPorRegistro)
                salida.writeLine(rx,
                                 tique->registroRx(i / gruposPorRegistro, grupos.mid(i, gruposPorRegistro)));
        salida.mark(marcaCabecera, tique->fila[Cabecera].whole());
        salida.endTicket();
        tique.reset();
        grupos.clear();
    }

    // Two headers that nothing tells apart don't both get the lines.
    bool esNueva(size_t linea) {
        if (linea >= escritas.size()) escritas.resize(linea + 1);
        const bool nueva = !escritas[linea];
        escritas[linea] = true;
        return nueva;
    }

    TicketAppender salida;
    const QString carpeta =
        Marcas.EnlaceCorvane && Estado.NumeroTienda == 0 ? resolvePath(carpetaEnlace) : CarpetaTienda();
    const QString rx = carpeta + "/rx.txt";
    std::optional<ValoresTique> tique;
    QString totales;
    QStringList grupos;
    std::vector<bool> escritas;  // by row
    bool completa = true;
};

}  // namespace

bool ExportarTiquetsRx(bool todos, QDate dia) {
    if (Marcas.EnlaceCorvane) makeFolder(carpetaEnlace);
    const Database tienda = AbrirBaseDatos();
    SalidaRx salida(tienda);
    Scan cabeceras = seleccionar(tienda, todos, dia);
    if (cabeceras.count() > 0) salida.comprobarCarpeta();
    PumpClock eventos;
    QStringList lote;
    for (qint64 quedan = cabeceras.count(); const Values& cabecera : cabeceras) {
        lote.append(cabecera[0].text());
        if (--quedan > 0 && lote.size() < tiquesPorLote) continue;
        eventos.step();
        if (!salida.escribir(leerTiques(tienda, std::exchange(lote, {}), todos))) break;
    }
    return salida.terminar();
}
