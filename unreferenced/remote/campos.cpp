#include "unreferenced/remote/campos.h"

#include "core/convert/conversiones.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int limitWidth = AnchoTramoRemoto - AnchoPrecioRemoto;
constexpr double limitScale = 1000;

}  // namespace

int LeerNumeroRemoto(QStringView texto, int lugar, int ancho) {
    int number = 0;
    for (const QChar character : cutTrimmed(texto, lugar, ancho)) {
        if (character < u'0' || character > u'9') break;
        number = number * 10 + character.digitValue();
    }
    return number;
}

QString NumeroRemoto(double numero, int ancho) {
    return masked(numero, QLatin1String(QByteArray(ancho, '0')));
}

double LeerPrecioRemoto(QStringView texto, int lugar) {
    return LeerNumeroRemoto(texto, lugar, AnchoPrecioRemoto) / UnidadesPorMoneda();
}

QString PrecioRemoto(double precio) { return NumeroRemoto(precio * UnidadesPorMoneda(), AnchoPrecioRemoto); }

TramoRemoto LeerTramoRemoto(QStringView texto, int lugar) {
    return {LeerNumeroRemoto(texto, lugar, limitWidth) / limitScale,
            LeerPrecioRemoto(texto, lugar + limitWidth)};
}

QString TextoTramoRemoto(const TramoRemoto& tramo) {
    if (tramo.limite < 0) return QString(AnchoTramoRemoto, u'0');
    return NumeroRemoto(tramo.limite * limitScale, limitWidth) + PrecioRemoto(tramo.precio);
}
