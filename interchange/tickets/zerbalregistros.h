/*
 * Joins the layout of a ticket's records with the positions of the columns needed for its sums and
 * its name.
 */
#pragma once
#include <array>

#include "interchange/records/registro.h"
#include "interchange/records/tiquets.h"
#include "interchange/templates/nombres.h"

// One ticket as its file has it: a record H and a record L for each line.
struct FicheroTiquet {
    QStringList registros;
    QString nombre;
    RegNombreTiquet numeros;
    QDate dia;
    QString barras;
};

class RegistrosZerbal {
  public:
    explicit RegistrosZerbal(const Database& tienda);

    LectorTiquets pendientes() const;
    FicheroTiquet componer(const TiquetLeido& tiquet) const;

  private:
    static constexpr int tiposIva = 5;
    QString sumasIva(const TiquetLeido& tiquet) const;

    const Database tienda;
    // These must stay before the positions below: members are built in the order of declaration,
    // and each position is asked of a finished record. Some columns, such as "c.typtic" and
    // "t.porcentaje", are only read and printed in no field.
    Registro h, l;
    const int balanza = h.columna("c.balanza"), seccion = h.columna("c.seccion"),
              numero = h.columna("c.nume"), tipo = h.columna("c.typtic"), cliente = h.columna("c.codcli"),
              vendedor = h.columna("c.vended"), barras = h.columna("c.codbar"), dia;
    const int importe = l.columna("t.amount"), cancelada = l.columna("t.lincan"), iva = l.columna("t.iva"),
              porcentaje = l.columna("t.porcentaje");
    std::array<double, tiposIva> porcentajes = {};
};
