#include "core/convert/conversiones.h"

#include <QDate>
#include <QRegularExpression>
#include <cmath>

#include "core/state/parametros.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

int DecimalesPrecio() { return Parametros.MonedaEuro ? 2 : Parametros.DecimalesMoneda; }
double UnidadesPorMoneda() { return std::pow(10, DecimalesPrecio()); }

QString FechaJuliana() { return QString::number(QDate::currentDate().year()) + SufijoDiaJuliano(); }
QString SufijoDiaJuliano(QDate dia) { return '.' + digits(dia.dayOfYear(), 3); }

QString VersionPrograma() { return TESSELQN_VERSION; }

bool ValidarDireccionIp(QString& direccion, int& puerto) {
    static const QRegularExpression form("^([0-9.]*)(:[0-9:]*)?\\z");
    const auto parts = form.match(direccion);
    if (parts.hasCaptured(2)) puerto = parts.captured(2).remove(u':').toInt();
    QStringList groups = parts.captured(1).split(u'.');
    for (QString& group : groups) {
        bool number = false;
        const int value = group.toInt(&number);
        if (!number || value > 255) return false;
        group = digits(value, 3);
    }
    if (groups.size() != 4) return false;
    direccion = groups.join(u'.');
    return true;
}

double TextoANumero(const QString& texto) {
    QString plain;
    bool separated = false;
    for (QChar c : texto) {
        if (isDigit(c)) plain += c;
        if ((c == u'.' || c == u',') && !separated) {
            separated = true;
            plain += u'.';
        }
    }
    return leadingNumber(plain);
}

QString NumeroATexto(double numero) { return regionalText(numero); }

QString ImporteConMoneda(double importe) {
    return withDecimals(importe, DecimalesPrecio()) + ' ' +
           (Parametros.MonedaEuro ? "€" : Parametros.SimboloMoneda);
}

double CalcularImporteSinIva(double importe, double porcentaje) {
    return roundHalfEven(importe * 100 / (100 + porcentaje), DecimalesPrecio());
}

double CalcularPrecioSinIva(double precio, double porcentaje) {
    return roundHalfEven(precio * 100 / (100 + porcentaje), DecimalesPrecio() + 1);
}

QString FormatearNumeroAncho(const QString& numero, int ancho) {
    if (numero.size() > ancho) return QString(ancho, u' ');
    QString text = numero;
    text.replace(u',', u'.');
    const qsizetype point = text.lastIndexOf(u'.');
    const qsizetype present = point < 0 ? 0 : text.size() - point - 1;
    const int wanted = DecimalesPrecio();
    if (point < 0 && wanted >= 1 && wanted <= 3) text += u'.';
    if (point >= 0 || wanted <= 3) text += QString(qMax<qsizetype>(0, wanted - present), u'0');
    return text.rightJustified(ancho, u'0');
}

int DigitoControlEan(const QString& digitos) {
    int sum = 0;
    for (qsizetype i = 0; i < digitos.size(); ++i) {
        const int digit = isDigit(digitos[i]) ? digitos[i].digitValue() : 0;
        const bool weighted = (digitos.size() - i) % 2 == 1;
        sum += weighted ? 3 * digit : digit;
    }
    return (10 - sum % 10) % 10;
}

double FactorConversionPrecio(double) { return 1; }
