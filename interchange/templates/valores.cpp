/*
 * Writes single values as text for the columns of an export. Numbers are rounded by one function
 * for both the field and the check of its width, so the two agree on the digits. Dates and hours
 * are cut by position and put together by a numbered layout, which comes from the parameters if
 * the caller gives none.
 */
#include "interchange/templates/valores.h"

#include <cmath>

#include "core/state/parametros.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// "-320" for -319.99999999999994. Only near a half does it take the slow way, by the decimal digits.
QString redondeado(double x) {
    const double cercano = std::round(x);
    // The limit keeps the cast well within range. Going through an integer also drops the sign of
    // a zero: -0.2 gives "0", not "-0". A value such as 2.5 lies too far from a whole number and
    // takes the other way.
    if (std::fabs(x) < 1e14 && std::fabs(x - cercano) < 0.25) return QString::number(qint64(cercano));
    return withDecimals(x, 0);
}

// Letters stand for the parts; a layout that isn't in the list gives nothing.
template <size_t n>
QString componer(const char* const (&formatos)[n], int formato, std::initializer_list<QStringView> partes) {
    QString texto;
    // An empty first part means that there is no date or hour, and then no separators are written
    // either.
    if (formato < 0 || formato >= int(n) || partes.begin()->isEmpty()) return texto;
    texto.reserve(10);
    for (const char* letra = formatos[formato]; *letra; ++letra)
        if (*letra >= 'a') {
            // "a" is the first part, "b" the second. Digits and separators sort below "a" and are
            // copied, so a layout must not use a letter beyond its parts.
            texto += partes.begin()[*letra - 'a'];
        } else {
            texto += QLatin1Char(*letra);
        }
    return texto;
}

}  // namespace

QString FormatearValorCampo(const Value& valor, int ancho, bool numerico) {
    if (!numerico) return leftField(valor.text(), ancho);
    const QString cifras = redondeado(valor.number());
    if (!cifras.startsWith(u'-')) return rightField(cifras, ancho, u'0');
    QString campo = rightField(QStringView(cifras).mid(1), ancho, u'0');
    // The minus takes the place of a leading zero: -42 in 5 columns is "-0042". With -12345 there
    // is no zero to give up, so the digits stay whole without a sign, and CabeEnCampo says false
    // for it.
    if (cifras.size() <= ancho && !Parametros.ExportValorAbsoluto) campo[0] = u'-';
    return campo;
}

bool CabeEnCampo(double numero, int ancho) {
    // The minus needs a column too, unless amounts are exported without sign: -12345 fits into 5
    // columns only then.
    return redondeado(Parametros.ExportValorAbsoluto ? std::fabs(numero) : numero).size() <= ancho;
}

QString FormatearValorDerecha(const Value& valor, int ancho, bool numerico) {
    if (numerico) return FormatearValorCampo(std::fabs(valor.number()), ancho, true);
    // Cut from the left end first, so a text that is too long keeps its beginning: "ABCDEF" in 4
    // columns is "ABCD".
    return rightField(valor.text().left(ancho), ancho);
}

QString FormatearFechaExport(const QString& fecha, int formato) {
    // a: day, b: month, c: year
    constexpr const char* formatos[] = {"a/b/c", "b/a/c", "a/b/20c", "b/a/20c", "abc",
                                        "bac",   "ab20c", "ba20c",   "a-b-c"};
    const QStringView texto(fecha);
    // Expects two digits each for day and month with one character between, and the year at the
    // end: "31/12/2024" in layout 6 gives "31122024". The "20" is part of the layout.
    return componer(formatos, formato, {texto.left(2), texto.mid(3, 2), texto.right(2)});
}

QString FormatearHoraExport(const QString& hora, int formato) {
    constexpr const char* formatos[] = {"a:b", "ab", "a-b", "a"};  // a: hours, b: minutes
    const QStringView texto(hora);
    return componer(formatos, formato, {texto.left(2), texto.mid(3, 2)});
}

QString FormatearFechaExport(const QString& fecha) {
    return FormatearFechaExport(fecha, Parametros.ExportFormatoFecha);
}

QString FormatearHoraExport(const QString& hora) {
    return FormatearHoraExport(hora, Parametros.ExportFormatoHora);
}

QString formatic(QString valor, int nDec, int laLo) {
    constexpr qsizetype masDecimales = 10, masCeros = 20;
    if (!valor.contains(u',')) valor += u',';
    const qsizetype decimales = valor.size() - valor.indexOf(u',') - 1;
    // For "-3,5" with 2 decimals and a length of 7: one zero makes "-3,50", then two behind the
    // sign make "-003,50". Surplus decimals are cut only by the length.
    valor += QString(qBound(0, nDec - decimales, masDecimales), u'0');
    const bool negativo = valor.startsWith(u'-');
    valor.insert(negativo ? 1 : 0, QString(qBound(0, laLo - valor.size(), masCeros), u'0'));
    // Cuts at the right end, so "123,456" with a length of 5 becomes "123,4".
    valor.truncate(laLo);
    const bool esCero = std::ranges::none_of(valor, [](QChar c) { return c >= u'1' && c <= u'9'; });
    // No negative zero: "-0,00" becomes "00,00" and keeps its length.
    if (negativo && esCero && !valor.isEmpty()) valor[0] = u'0';
    return valor;
}
