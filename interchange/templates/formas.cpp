#include "interchange/templates/formas.h"

#include "core/convert/conversiones.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/templates/valores.h"
#include "platform/text/numbers.h"

QString Casilla::comoTexto(const Value& texto) const { return FormatearValorCampo(texto, ancho, false); }
QString Casilla::comoNumero(double numero) const {
    return FormatearValorCampo(linea.sinSigno ? qAbs(numero) : numero, ancho, true);
}

// Its readers expect the columns as they are, so the money goes out cut. But not in silence.
void Casilla::avisarDeCorte() const {
    linea.avisar(rotulo + ": la columna es estrecha y a algún importe le faltan cifras o el signo");
}

QString Casilla::comoDinero(double numero) const {
    const bool sinMenos = linea.sinSigno || (conOtroSigno && !linea.repetida);
    if (!CabeEnCampo(sinMenos ? qAbs(numero) : numero, ancho)) avisarDeCorte();
    return comoNumero(numero);
}

QString Casilla::conComa(double numero, int decimales) const {
    return formatic(plainNumber(numero).replace(u'.', u','), decimales, ancho);
}

namespace forma {

QString Libre(const Casilla& c) { return c.comoTexto(c.extra); }
QString Texto(const Casilla& c) { return c.comoTexto(c.valor()); }
QString Numero(const Casilla& c) { return c.comoNumero(c.valor().number()); }
QString Tienda(const Casilla& c) { return c.comoNumero(Estado.NumeroTienda); }

QString Signo(const Casilla& c) {
    const bool positivo = c.valor().number() >= 0 || c.linea.repetida;
    return c.comoTexto(positivo ? Parametros.ExportSignoPositivo : Parametros.ExportSignoNegativo);
}

QString Dinero(const Casilla& c) {
    const double valor = c.valor().number();
    if (!c.linea.decimal) return c.comoDinero((c.linea.repetida ? -valor : valor) * UnidadesPorMoneda());
    if (plainNumber(roundHalfUp(valor, 2)).size() > c.ancho) c.avisarDeCorte();
    return c.conComa(valor, 2);
}

QString Peso(const Casilla& c) {
    const double kilos = c.valor().number();
    if (!c.linea.decimal) return c.conSentido(kilos * 1000);
    return c.conComa(c.linea.repetida && !Parametros.ExportValorAbsoluto ? -kilos : kilos, 3);
}

QString Porcentaje(const Casilla& c) {
    const double valor = c.valor().number();
    return c.linea.decimal ? c.conComa(valor, 2) : c.conSentido(valor * 100);
}

QString Fecha(const Casilla& c) { return c.comoTexto(FormatearFechaExport(c.valor().text())); }
QString Hora(const Casilla& c) { return c.comoTexto(FormatearHoraExport(c.valor().text())); }

QString Dia(const Casilla& c) {
    return c.comoTexto(FormatearFechaExport(c.valor().date().toString(u"dd/MM/yy")));
}

QString HoraDelDia(const Casilla& c) {
    return c.comoTexto(FormatearHoraExport(c.valor().time().toString(u"HH:mm")));
}

}  // namespace forma
