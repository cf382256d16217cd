#pragma once
#include <array>

#include "platform/data/value.h"
#include "platform/doors/hook.h"

// What holds for all elements of a line.
struct ContextoLinea {
    bool decimal = false;          // amounts as "12,50", not in the smallest unit
    bool repetida = false;         // the second line of a cancelled sale, which takes it back
    bool codigoComoTexto = false;  // the article's code as it is stored
    bool sinSigno = false;         // no number has a minus
    QString sistema = {};          // takes the first column of the ticket's number; empty: none
    QString cabecera = {};         // the line written for the ticket's header
    Hook<void(const QString& aviso)> avisar = doesNothing;
};

// One element of one row, as its form sees it.
struct Casilla {
    const Values& fila;
    const std::array<int, 3>& columnas;
    const int ancho;
    const QString& extra;
    const ContextoLinea& linea;
    const QString& rotulo;    // the template's name and the element's
    const bool conOtroSigno;  // the template has an element for this number's sign

    // Of the element's columns, in the order of its line in the catalogue.
    const Value& valor(int cual = 0) const { return fila[columnas[size_t(cual)]]; }

    QString comoTexto(const Value& texto) const;
    QString comoNumero(double numero) const;
    QString comoDinero(double numero) const;  // in the smallest unit; tells when it is cut
    QString conSentido(double numero) const { return comoNumero(linea.repetida ? -numero : numero); }
    QString conComa(double numero, int decimales) const;
    void avisarDeCorte() const;
};

// How an element is written.
using Forma = QString (*)(const Casilla&);

namespace forma {

QString Libre(const Casilla& c);  // the template's own text
QString Texto(const Casilla& c);
QString Numero(const Casilla& c);
QString Tienda(const Casilla& c);
QString Signo(const Casilla& c);

// These three have a decimal form. In a repeated line they change their sign, but there only the weight does.
QString Dinero(const Casilla& c);
QString Peso(const Casilla& c);
QString Porcentaje(const Casilla& c);

QString Fecha(const Casilla& c);  // of a text "dd/mm/yy"
QString Hora(const Casilla& c);
QString Dia(const Casilla& c);  // of a date column
QString HoraDelDia(const Casilla& c);

}  // namespace forma
