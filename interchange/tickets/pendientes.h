#pragma once
#include "interchange/marks/exportedrows.h"
#include "interchange/records/registro.h"
#include "platform/data/scan.h"

// The tickets that no link has exported yet, by their numbers, each with its lines. The records name a
// header's columns "c.nume" and a line's "t.nume"; a line's record may read both.

struct TiquetPendiente {
    Values cabecera;
    QList<Values> lineas;
    QList<std::pair<ExportMark, qint64>> marcas;  // of all these rows
};

class TiquetsPendientes {
  public:
    enum Lineas { SoloNO, SinSI };
    TiquetsPendientes(const Database& tienda, Registro cabecera, Registro linea, Lineas cuales);

    bool hay() const { return cabeceras.count() > 0; }
    const QString& consulta() const { return consultaCabeceras; }

    // Until `paso` answers false or the program is asked to end; true when it came through all.
    bool recorrer(const std::function<bool(const TiquetPendiente&)>& paso);

  private:
    const Database tienda;
    const int filaCabecera, numero, filaLinea;
    const QString consultaCabeceras, consultaLineas;
    Scan cabeceras;
};
