/*
 * Reads and writes the fixed fields of exchange lines. The readers cut a field out by its place
 * and convert it: numero() makes do with whatever is there, while decimal(), entero() and precio()
 * throw LineaErronea, which refuses the line. The writers overwrite a field in place, so
 * everything behind it keeps its position.
 */
#include "interchange/fields/campos.h"

#include <QRegularExpression>
#include <algorithm>
#include <cmath>
#include <limits>

#include "core/convert/conversiones.h"
#include "core/shop/lotes.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

QString texto(const QString& linea, Campo campo) { return cut(linea, campo.desde, campo.ancho); }
QString recortado(const QString& linea, Campo campo) { return trimBlanks(texto(linea, campo)); }

int numero(const QString& linea, Campo campo) {
    // Limiting the value first keeps the conversion to int defined for fields with many digits.
    // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    constexpr double most = std::numeric_limits<int>::max();
    return int(std::clamp(roundHalfEven(leadingNumber(texto(linea, campo))), -most, most));
}

double decimal(const QString& linea, Campo campo) {
    const QString field = texto(linea, campo);
    const std::optional<double> number = regionalNumber(field);
    if (!number) throw LineaErronea(u"\"%1\" (%2) no es un número"_qs.arg(field).arg(campo.desde));
    return *number;
}

int entero(const QString& linea, Campo campo, int maximo) {
    // Rounding comes before the check, so 32767.4 still passes as 32767 while 32768 is refused.
    // The limit holds for negative numbers too.
    const double number = roundHalfEven(decimal(linea, campo));
    if (std::fabs(number) > maximo)
        throw LineaErronea(u"%1 (%2) es demasiado grande"_qs.arg(texto(linea, campo)).arg(campo.desde));
    return int(number);
}

double precio(const QString& linea, Campo campo) {
    // Blank fields, a plus sign and decimal separators don't match and are refused. With 100 units
    // to the currency, "  1250" gives 12.5.
    static const QRegularExpression form("^ *-?[0-9]+ *$");
    const QString field = texto(linea, campo);
    if (!form.match(field).hasMatch())
        throw LineaErronea(u"\"%1\" (%2) no es un precio"_qs.arg(field).arg(campo.desde));
    return leadingNumber(field) / UnidadesPorMoneda();
}

void ponerNumero(QString& linea, Campo campo, double valor) {
    if (std::isnan(valor)) return ponerTexto(linea, campo, {});
    const QString number = withDecimals(valor, 0);
    // A number that is too wide must not be cut, as it would become another number. Negative ones
    // are refused as well, since the zeros would be filled in before the minus.
    if (number.size() > campo.ancho || number.startsWith(u'-'))
        throw LineaErronea(u"%1 no cabe en la posición %2"_qs.arg(number).arg(campo.desde));
    // Places count from 1 and QString from 0, hence the minus 1. In a field of six, 12 becomes
    // "000012". The line must already reach the field, because replace() does nothing beyond the
    // end.
    linea.replace(campo.desde - 1, campo.ancho, number.rightJustified(campo.ancho, u'0'));
}

void ponerTexto(QString& linea, Campo campo, const QString& valor) {
    linea.replace(campo.desde - 1, campo.ancho, leftField(valor, campo.ancho));
}
