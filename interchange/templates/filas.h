#pragma once
#include "interchange/templates/maqueta.h"
#include "interchange/templates/resultado.h"

// A table's rows as one file, which replaces the earlier one.
struct FicheroDeFilas {
    QString ruta;
    Seleccion seleccion = {};
    QString orden;         // SQL
    bool marcar = false;   // the rows, once the file is in place and delivered
    QString nota = {};     // for ExportedRows::mark()
    QString titulos = {};  // a line before the rows
    QString prefijo = {};  // of every line
    bool repetirCanceladas = false;
};

// False: there is no row, and the earlier file stays. FileError, DatabaseError.
bool EscribirFilas(const Database& base, Maqueta maqueta, const FicheroDeFilas& fichero,
                   const OpcionesExportacion& opciones = {});

// The second line of a cancelled ticket line, which takes the first back; nothing for any other line.
class LineaRepetida {
  public:
    explicit LineaRepetida(Maqueta& maqueta) : maqueta(maqueta), cancelada(maqueta.columna("lincan")) {}
    std::optional<QString> de(const Values& fila) const;

  private:
    Maqueta& maqueta;
    const int cancelada;
};
