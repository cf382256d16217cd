/*
 * Turns database rows into text records of a fixed layout. A Registro collects the columns of its
 * fields into one select list and remembers where each field finds its values; linea() then lets
 * each field form its text and joins them. The functions in `campo` make such fields. The rows
 * must come from a query that begins with columnas().
 */
#include "interchange/records/registro.h"

#include <cmath>

#include "platform/text/lines.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

CampoRegistro::CampoRegistro(const char* fijo)
    : forma([texto = QString::fromUtf8(fijo)](const DatosCampo&) { return texto; }) {}

Registro::Registro(std::initializer_list<CampoRegistro> campos) {
    for (const CampoRegistro& campo : campos) {
        Pieza pieza{campo.forma, {}};
        for (const QString& sql : campo.columnas) pieza.lugares.push_back(columna(sql));
        piezas.push_back(pieza);
    }
}

// A column named twice is read once: fields on a, b, a get the places 0, 1, 0. New ones go to the
// end, so earlier places stay valid, but the select must be built afterwards.
int Registro::columna(const QString& sql) {
    if (!leidas.contains(sql)) leidas.append(sql);
    return int(leidas.indexOf(sql));
}

QString Registro::linea(const Values& fila) const {
    QString texto;
    for (const Pieza& pieza : piezas) texto += pieza.forma({fila, pieza.lugares});
    return onOneLine(texto);
}

namespace campo {

// 12.5 in width 4 gives "0013". -7 in width 3 gives "-007", one character more than the width.
QString cifras(double valor, int ancho) {
    const double redondo = valor == std::round(valor) ? valor : roundHalfUp(valor);
    const QString texto = digits(Value(std::fabs(redondo)).whole(), ancho);
    return redondo < 0 ? QString(u'-' + texto) : texto;
}

// -7 in width 3 gives "-07".
QString conSigno(double valor, int ancho) {
    return valor < 0 ? QString(u'-' + cifras(-valor, ancho - 1)) : cifras(valor, ancho);
}

QString horaCorta(QString texto) {
    // "9:05:30" becomes "09:05:30", so that hours and minutes lie at fixed places, and gives
    // "0905".
    if (texto.indexOf(u':') == 1) texto.prepend(u'0');
    return leftField(QString(cut(texto, 1, 2) + cut(texto, 4, 2)), 4);
}

CampoRegistro entero(const QString& columna, int ancho, double factor) {
    return {{columna}, [=](const DatosCampo& d) { return cifras(d[0].number() * factor, ancho); }};
}

CampoRegistro fecha(const QString& columna) {
    return {{columna}, [](const DatosCampo& d) {
                // The year is taken from the end, so "05/03/2024" gives "050324" just as
                // "05/03/24" does.
                const QString texto = d[0].text();
                return leftField(QString(cut(texto, 1, 2) + cut(texto, 4, 2) + texto.right(2)), 6);
            }};
}

CampoRegistro hora(const QString& columna) {
    return {{columna}, [](const DatosCampo& d) { return horaCorta(d[0].text()); }};
}

// The field keeps the two pointers, not copies of the texts, so they must outlive it, as literals
// do.
CampoRegistro siCero(const QString& columna, const char* si, const char* no) {
    return {{columna}, [=](const DatosCampo& d) -> QString { return d[0].isTrue() ? no : si; }};
}

CampoRegistro siNegativo(const QString& columna, const char* si, const char* no) {
    return {{columna}, [=](const DatosCampo& d) -> QString { return d[0].number() < 0 ? si : no; }};
}

}  // namespace campo
