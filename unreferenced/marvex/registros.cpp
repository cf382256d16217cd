#include "unreferenced/marvex/registros.h"

#include "platform/text/numbers.h"

namespace {

QString field(double value, const char* mask) { return masked(value, QLatin1String(mask), u'.'); }

// The sign takes the place of the first digit.
QString signedField(double value, const char* mask) {
    const QString text = field(value, mask);
    return text.startsWith(u'-') ? field(value, mask + 1) : text;
}

double vatFactor(double type, bool raised) {
    if (type == 1) return raised ? 1.08 : 1.07;
    if (type == 2) return 1.04;
    if (type == 3) return raised ? 1.18 : 1.16;
    return 1;
}

QString beginning(const RegistrosMarvex& file, char kind) {
    return u"3%1"_qs.arg(file.tienda).repeated(2) + kind + "T1" + NumeroFicheroMarvex(file.numero);
}

}  // namespace

QString NumeroFicheroMarvex(double numero) { return field(numero, "000000"); }

QString RegistrosMarvex::cabecera(QDate dia, QTime hora, double total) const {
    return beginning(*this, '1') + "5000902" + QString::number(tienda) + dia.toString(u"ddMMyyyy") +
           hora.toString(u"HH:mm") + field(total * 100, "00000000") + "00000.00" + "00.00" + "A" + "000" +
           "00000000" + "N" + "0000000000";
}

QString RegistrosMarvex::detalle(const VentaMarvex& venta) const {
    const double quantity = venta.peso != 0 ? venta.peso : venta.unidades;
    const double netPrice = quantity > 0 ? venta.pesetas / quantity / vatFactor(venta.tipo_iva, ivaNuevo) : 0;
    return beginning(*this, '2') + field(venta.codigo, "000000") + signedField(quantity * 100, "0000000") +
           "0000000" + field(netPrice, "0000.00") + signedField(venta.pesetas, "00000.00") + "0000" + "VA";
}
