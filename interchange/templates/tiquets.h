#pragma once
#include <QHash>

#include "interchange/templates/filas.h"
#include "interchange/templates/nombres.h"

// Tickets as text: each header by one template, its lines by another.

struct TiquetCompuesto {
    QStringList texto;  // the header's line first
    qint64 filaCabecera;
    QList<qint64> filasLineas;
    RegNombreTiquet numeros;
    QDate dia;
};

class RecorridoTiquets {
  public:
    RecorridoTiquets(const Database& base, const Plantilla& cabecera, const Plantilla& lineas,
                     const ContextoLinea& contexto);

    // With `unaVez`, two headers that nothing tells apart don't both get the same lines.
    void recorrer(const Seleccion& seleccion, bool unaVez, const OpcionesExportacion& opciones,
                  const std::function<void(const TiquetCompuesto&)>& escribir);

  private:
    // What a header and its lines have in common, as places in their rows.
    struct Clave {
        int fecha, hora, numero, seccion, vendedor, estado, balanza;
        QString de(const Values& fila) const;
    };
    using LineasPorTiquet = QHash<QString, QList<Values>>;
    LineasPorTiquet leerLineas(QDate dia, const Value& fecha, const Seleccion& pendientes) const;

    const Database base;
    Maqueta cabeceras, lineas;
    const LineaRepetida repetida;
    const Clave deCabecera, deLinea;
    const int columnaDia, columnaCliente;
};
