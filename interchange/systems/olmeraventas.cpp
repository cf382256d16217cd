/*
 * Exports a day's sales as text files, one for each kind of row, and then has the summary written.
 * ExportarVentasOlmera prepares the folder and runs VentasDelDia, whose escribir() sends each
 * query through a method that turns a row into fields; lineaDe joins these into a line. Counters
 * come first, because the ticket and seller lines look them up. Standard exceptions from the
 * writing end in the log and as a Message.
 */
#include <QHash>
#include <cmath>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "interchange/systems/olmera.h"
#include "interchange/systems/olmeracomun.h"
#include "langqn/txt/endofday.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/lines.h"
#include "scale/collect/archivo.h"

namespace {

using campo::cifras;

const QString raiz = "c:\\";
constexpr int anchoMostrador = 25;

// Fields 12 to 37 of every article.
const QStringList camposFijos =
    u"    @ 0@ 0@0     @ 0@ 0@    @ 0@ 0@ 0@ 0@0     @ 0@ 0@ 0@ 0@    @ 0@ 0@0     @ 0@ 0@ 0@ 0@ 0@ 0"_qs
        .split(u'@');

// By its decimal digits: as a double, 0.29 * 100 is just under 29.
QString porDefecto(double valor) { return plainNumber(std::floor(leadingNumber(plainNumber(valor)))); }

// "12.5", "3.", ".25", "."
QString tresDecimales(double valor) {
    QString texto = plainNumber(roundHalfUp(valor, 3));
    if (!texto.contains(u'.')) texto += u'.';
    // The index is 0, or 1 behind a minus sign: "-0.25" becomes "-.25", and "0." becomes ".".
    if (const int primera = texto.startsWith(u'-'); texto[primera] == u'0') texto.remove(primera, 1);
    return texto;
}

// The "@" ends every field, the last one too: "01" and "Pan" give 01@Pan@ between the quotes. One
// inside a field would shift the fields behind it, so it becomes a blank.
QString lineaDe(const QStringList& campos) {
    QString linea = "\"";
    for (const QString& campo : campos) linea += onOneLine(campo).replace(u'@', u' ') + u'@';
    return linea + u'"';
}

class VentasDelDia {
  public:
    VentasDelDia(QDate dia, const QString& carpeta) : dia(dia), carpeta(carpeta) {}

    // False: the shop has no counters, and nothing was written.
    bool escribir() {
        Recordset secciones = tienda.query("select * from seccion order by rowid");
        if (secciones.eof()) return false;
        // insert() replaces an earlier entry, so in this reverse order the lowest rowid wins when
        // a number is repeated.
        for (Recordset& equipo : tienda.query("select * from equipos order by rowid desc"))
            balanzas.insert(equipo["numero_eqp"].whole(), trimBlanks(equipo["descripcio"].text()));
        // mostrador() fills mostradores on the way. Written later, the tickets would get the
        // counter "00" and the sellers an empty name.
        escribir("fsec.sec", std::move(secciones), &VentasDelDia::mostrador);
        escribir("fart.sec", delDia("gtarti", "fecha", "codigo"), &VentasDelDia::articulo);
        escribir("ftid.sec", delDia("tickets", "d_fecha", "val(vendor),val(nume),val(numlin)"),
                 &VentasDelDia::lineaDeTique);
        escribir("fven.sec", delDia("gtvend", "fecha", "ident_vend"), &VentasDelDia::vendedor);
        return true;
    }

  private:
    // The range is half open: midnight of the next day is out. Each table falls back on its own to
    // the month's archive when the shop has no rows for the day.
    Recordset delDia(const char* tabla, const char* fecha, const char* orden) const {
        const QString sql =
            u"select * from %1 where %2>=? and %2<? order by %3,rowid"_qs.arg(tabla, fecha, orden);
        Recordset filas = tienda.query(sql, {dia, dia.addDays(1)});
        if (filas.eof() && mes.isOpen()) return mes.query(sql, {dia, dia.addDays(1)});
        return filas;
    }

    // Without rows no file is made.
    void escribir(const char* nombre, Recordset filas, QStringList (VentasDelDia::*campos)(Recordset&)) {
        if (filas.eof()) return;
        FileWriter salida(resolvePath(carpeta, nombre));
        for (Recordset& fila : filas) salida.writeLine(lineaDe((this->*campos)(fila)));
        salida.commit();
    }

    // A short name is pushed right: "Pan" gets 22 blanks in front. One that still has 25
    // characters or more when trimmed goes out as stored, outer blanks included.
    QStringList mostrador(Recordset& fila) {
        const QString nombre = fila["descripcio"].text(), recortado = trimBlanks(nombre);
        const Mostrador escrito{
            cifras(fila["codi_ident"].number(), 2),
            recortado.size() < anchoMostrador ? recortado.rightJustified(anchoMostrador) : nombre};
        mostradores.insert(fila["secc_maqui"].whole(), escrito);
        return {escrito.codigo, escrito.nombre};
    }

    // A weight of 0 means sold by units: "N" and the count. Otherwise it is "P" and the weight in
    // whole thousandths, so 1.25 gives 1250. Price and amount go as whole hundredths, rounded
    // down.
    QStringList articulo(Recordset& fila) {
        const QString codigo = cifras(fila["codi_ident"].number(), 2);
        const QString familia = cifras(fila["codi_fam"].number(), 2);
        const double peso = fila["peso"].number();
        return QStringList{
                   codigo + cifras(fila["plu"].number(), 4),
                   codigo + familia,
                   familia,
                   cifras(fila["plu"].number(), 6),
                   NombreOlmera(fila),
                   peso == 0 ? "N" : "P",
                   u' ' + porDefecto(fila["precio"].number() * 100),
                   ReferenciaOlmera(fila),
                   "N",
                   u' ' + (peso == 0 ? plainNumber(fila["unidades"].number()) : porDefecto(peso * 1000)),
                   u' ' + porDefecto(fila["pesetas"].number() * 100),
               } +
               camposFijos;
    }

    QStringList lineaDeTique(Recordset& fila) {
        const qint64 seccion = fila["secc"].whole(), numero = fila["numbal"].whole();
        const QString nombre = balanzas.value(numero);
        // A scale goes by the digit its name starts with, or by its number when it has no name: "3
        // Entrada" gives 3.
        const double balanza = nombre.isEmpty() ? double(numero) : leadingNumber(nombre.left(1));
        const double peso = fila["weight"].number(), unidades = roundHalfUp(fila["units"].number());
        // The seller is the second and third characters of vendor: counter 4 and "012" give
        // "400012". A weight goes before units as the quantity, and with neither the field is a
        // single blank.
        return {
            mostradores.value(seccion).codigo + cifras(balanza, 1) + cifras(fila["nume"].number(), 3) +
                trimBlanks(fila["numlote"].text()).left(4) + cifras(fila["numlin"].number(), 2),
            QString::number(seccion) + "000" + trimBlanks(fila["vendor"].text()).mid(1, 2),
            cifras(fila["plu"].number(), 4),
            u' ' + (peso != 0 ? tresDecimales(peso) : (unidades != 0 ? plainNumber(unidades) : QString())),
            u' ' + tresDecimales(fila["amount"].number()),
            " ",
            cifras(balanza, 2),
            fila["d_hora"].time().toString(u"HHmm"),
        };
    }

    QStringList vendedor(Recordset& fila) {
        const qint64 seccion = fila["secc_maqui"].whole();
        // The same form as in the ticket lines: counter 2 and seller 7 give "200007".
        const QString codigo =
            QString::number(seccion) + "000" + cifras(fila["ident_vend"].number(), 3).mid(1, 2);
        return {
            codigo,
            cifras(fila["codi_ident"].number(), 2) + codigo,
            mostradores.value(seccion).nombre,
            u' ' + tresDecimales(fila["pesetas"].number()),
            u' ' + plainNumber(fila["tiquets"].number()),
            " 0",
            " 0",
        };
    }

    // The default code is what value() gives for a counter that isn't in the table.
    struct Mostrador {
        QString codigo = "00", nombre;
    };

    const QDate dia;
    const QString carpeta;
    const Database tienda = Tienda();
    // Uses dia, so it has to stay declared after it.
    const Database mes = MesesArchivados().de(dia);
    QHash<qint64, Mostrador> mostradores;  // by their numbers on the scales
    QHash<qint64, QString> balanzas;
};

void anotar(const std::exception& error) {
    EscribirLog("ExportarVentasOlmera: " + QString::fromUtf8(error.what()));
}

}  // namespace

std::optional<Message> ExportarVentasOlmera(QDate dia) {
    if (dia.isNull()) dia = QDate::currentDate();
    const QString carpeta = raiz + dia.toString(u"yyyy/MM/dd") + "/T" + QString::number(Estado.NumeroTienda);
    try {
        makeFolder(raiz);
        // Putting a marker into the root and taking it away again tries the drive before the day's
        // folder is made.
        placeMarker(raiz + "txt.txt");
        removeFile(raiz + "txt.txt");
        makeFolder(carpeta);
        // A shop without counters is no failure: there is no message, and no summary either.
        if (!VentasDelDia(dia, carpeta).escribir()) return {};
    } catch (const std::exception& error) {
        anotar(error);
        return Message{"No se accede a Unidad configurada!!!", Icon::Critical};
    }
    // By now the day's files are written, and they stay when the summary fails; hence a message of
    // its own.
    try {
        EscribirResumenOlmera(dia, carpeta);
        return {};
    } catch (const std::exception& error) {
        anotar(error);
        return Message{LeerTextoIdioma(Txt::NoCompletado) + "fichero.dbf / fich.mdb", Icon::Critical};
    }
}
