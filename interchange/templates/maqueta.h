#pragma once
#include <vector>

#include "interchange/marks/exportedrows.h"
#include "interchange/templates/seleccion.h"
#include "platform/data/scan.h"

// Writes the lines of a template: it reads the columns that the template's elements need, and makes a line of
// each row. The catalogue must outlive it.
//
//   const Maqueta maqueta(plantilla, CatalogoLineas());
//   for (const Values& fila : maqueta.leer(shop, {}, "val(nume)")) file.writeLine(maqueta.linea(fila));
class Maqueta {
  public:
    Maqueta(const Plantilla& plantilla, const Catalogo& catalogo);

    // Reads one more, for the caller; gives its place in the rows.
    int columna(const QString& sql);

    // Rows that are equal in `orden` come in the order of entry.
    Scan leer(const Database& base, const Seleccion& seleccion, const QString& orden) const;
    Scan leer(const Database& base, const QString& condicion, const Values& valores,
              const QString& orden) const;

    QString linea(const Values& fila) const;

    static qint64 rowId(const Values& fila) { return fila[0].whole(); }
    ExportMark marca() const { return {catalogo.tabla, "reserv3"}; }

    const Catalogo& catalogo;
    ContextoLinea contexto;

  private:
    struct Pieza {
        int blancos;  // before it
        int ancho;
        QString extra;
        Forma forma;  // null: an element that the catalogue doesn't know
        std::array<int, 3> columnas = {};
        QString rotulo = {};
        bool conOtroSigno = false;
    };
    QStringList columnas{"rowid"};
    std::vector<Pieza> piezas;
    int largo = 0;
};
