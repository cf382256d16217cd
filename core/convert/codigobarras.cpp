#include "core/convert/codigobarras.h"

#include "core/convert/conversiones.h"
#include "core/shop/plu.h"
#include "core/shop/tienda.h"
#include "platform/data/database.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

QString formatOf(int ticketType) {
    static const char* const columns[] = {"cb_vnt", "cb_ev1", "cb_ev2", "cb_vnt",
                                          "cb_ev1", "cb_ev2", "cb_vnt", "cb_vnt"};
    if (ticketType < 1 || ticketType > 8) return {};
    const Database base = Tienda();
    return base
        .value(
            u"select %1 from codbar where borrado=0 order by rowid limit 1"_qs.arg(columns[ticketType - 1]))
        .text();
}

}  // namespace

QString GenerarCodigoBarras(const DatosCodigoBarras& datos, int articulo) {
    const QString format = formatOf(datos.typtic);
    QString code;
    for (qsizetype from = 0, to = 0; from < format.size(); from = to) {
        const QChar letter = format[from];
        while (to < format.size() && format[to] == letter) ++to;
        QString value;
        switch (letter.unicode()) {
            case u'I':
                if (datos.importe < 0) return {};
                value = withDecimals(datos.importe * UnidadesPorMoneda(), 0);
                break;
            case u'N':
                value = QString::number(datos.balanza);
                break;
            case u'Y':
                value = QString::number(datos.seccion);
                break;
            case u'T':
                value = QString::number(datos.nume);
                break;
            case u'V':
                value = QString::number(datos.vended);
                break;
            case u'C':
                value = QString::number(articulo);
                break;
            case u'P':
                value = QString::number(PluDeCodigo(articulo));
                break;
            default:
                if (letter < u'0' || letter > u'9') return {};
                code += QString(to - from, letter);
                continue;
        }
        code += rightField(value, to - from, u'0');
    }
    return code.size() == 12 ? code + QString::number(DigitoControlEan(code)) : QString();
}
