#pragma once
#include <functional>

#include "interchange/marks/exportedrows.h"
#include "platform/data/scan.h"
#include "platform/pump/pump.h"

// Tickets with their lines, for the links whose records are fixed. SQL names a header's columns "c.nume" and
// a line's "t.nume"; what is read for a line may name both.

// Which tickets are read. Without any settings: those that no link has exported yet, ordered by their
// numbers.
struct CualesTiquets {
    QString cabeceras =
        "c.reserv3 in ('NO','--')";  // older versions left "--" on one that they were building
    Values valores = {};
    QString orden = "cast(c.nume as integer)";
    QString lineas = "+t.reserv3='NO'";  // "+" keeps the search off the marks' index: a year may be pending
};

// Each row ends with its row id.
struct TiquetLeido {
    const Values& cabecera;
    QList<Values> lineas = {};

    void marcar(const std::function<void(const ExportMark&, qint64 fila)>& marca) const;
};

class LectorTiquets {
  public:
    LectorTiquets(const Database& tienda, const QString& deCabecera, const QString& deLinea,
                  const CualesTiquets& cuales = {});

    bool hay() const { return elegidos.count() > 0; }
    const QString consulta;  // that chooses them

    // Calls `paso` for each ticket, until that answers false, or the program is to close, or the user stops
    // the automatic cycle's pass. True: it came through all. Events run in between.
    using Paso = std::function<bool(const TiquetLeido&)>;
    bool recorrer(const Paso& paso);

  private:
    bool recorrerLote(const QStringList& filas, const Paso& paso);
    bool esNueva(size_t linea);

    const Database tienda;
    const QString consultaCabeceras, consultaLineas;
    Scan elegidos;
    PumpClock eventos;
    std::vector<bool> repartidas;  // by row
};
