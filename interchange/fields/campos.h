#pragma once
#include <QString>

// The fields of an exchange line. Places count from 1, the kind's letter included.
struct Campo {
    int desde;
    int ancho = -1;  // -1: to the end of the line
};

QString texto(const QString& linea, Campo campo);      // as it stands
QString recortado(const QString& linea, Campo campo);  // without blanks around it

// The number at the beginning of the field, 0 without one.
int numero(const QString& linea, Campo campo);

// The field must be a number; LineaErronea.
constexpr int Entero16 = 32767;
int entero(const QString& linea, Campo campo, int maximo = Entero16);
double decimal(const QString& linea, Campo campo);

// In the currency's smallest unit: blanks, an optional minus and digits, or else LineaErronea.
double precio(const QString& linea, Campo campo);

// Fills the field, with blanks for a NaN; LineaErronea when the number needs more digits.
void ponerNumero(QString& linea, Campo campo, double valor);
void ponerTexto(QString& linea, Campo campo, const QString& valor);  // cut or filled with blanks
