#pragma once
#include <QStringList>
#include <functional>
#include <vector>

#include "platform/data/value.h"

// Records whose layout another system has fixed: a table of fields, filled from the rows of one query.
//
//   const Registro registro{"SEC ", entero("codi_ident", 3), ",", entero("peso", 9, 1000)};
//   for (const Values& fila : Scan(shop, "select " + registro.columnas() + " from gtsecs"))
//       file.writeLine(registro.linea(fila));

// The values of a field's columns, in the order in which it names them.
struct DatosCampo {
    const Values& fila;
    const std::vector<int>& lugares;
    const Value& operator[](size_t cual) const { return fila[lugares[cual]]; }
};

struct CampoRegistro {
    using Forma = std::function<QString(const DatosCampo&)>;
    CampoRegistro(const char* fijo);
    CampoRegistro(QStringList columnas, Forma forma) : columnas(columnas), forma(forma) {}

    QStringList columnas;  // as SQL
    Forma forma;
};

class Registro {
  public:
    Registro(std::initializer_list<CampoRegistro> campos);

    int columna(const QString& sql);  // reads one more, for the caller; gives its place in the rows
    QString columnas() const { return leidas.join(u','); }
    QString linea(const Values& fila) const;

  private:
    struct Pieza {
        CampoRegistro::Forma forma;
        std::vector<int> lugares;
    };
    QStringList leidas;
    std::vector<Pieza> piezas;
};

namespace campo {

// Halves away from zero, zeros in front and "-" before them. Never cut: a long value shifts the record.
QString cifras(double valor, int ancho);
QString conSigno(double valor, int ancho);  // the minus takes the place of the first digit
QString horaCorta(QString texto);           // "hh:mm:ss" or "h:mm:ss" as "hhmm"

CampoRegistro entero(const QString& columna, int ancho, double factor = 1);
CampoRegistro fecha(const QString& columna);  // "dd/mm/yy" as "ddmmyy"
CampoRegistro hora(const QString& columna);

// One of two texts, by the column's number.
CampoRegistro siCero(const QString& columna, const char* si, const char* no);
CampoRegistro siNegativo(const QString& columna, const char* si, const char* no);

// What a ticket's state (`stpetic`) says.
inline bool esLocal(const Value& estado) { return estado.whole() & 1; }
inline bool esAnulado(const Value& estado) { return estado.whole() & (64 | 128); }

}  // namespace campo
