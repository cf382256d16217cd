/*
 * Walks the ticket headers in order of their day, puts each together with its lines as text and
 * hands it to a callback. Lines are read for a whole day, grouped in a hash by a key of seven
 * columns, and found by the same key made from the header. While a ticket is being composed, the
 * layout of the lines holds its header's text, so the steps in the loop can't change places.
 */
#include "interchange/templates/tiquets.h"

#include <QSet>

#include "platform/pump/pump.h"

// The places are asked of the two layouts, so these must stay declared before them: members are
// initialised in the order of their declaration. Both keys have to name matching columns in the
// same order, or no line would find its header.
RecorridoTiquets::RecorridoTiquets(const Database& base, const Plantilla& cabecera, const Plantilla& deLineas,
                                   const ContextoLinea& contexto)
    : base(base),
      cabeceras(cabecera, CatalogoCabeceras()),
      lineas(deLineas, CatalogoLineas()),
      repetida(lineas),
      deCabecera{cabeceras.columna("fecha"),   cabeceras.columna("hora"),   cabeceras.columna("nume"),
                 cabeceras.columna("seccion"), cabeceras.columna("vended"), cabeceras.columna("stpetic"),
                 cabeceras.columna("balanza")},
      deLinea{lineas.columna("date"),  lineas.columna("hour"),   lineas.columna("nume"),
              lineas.columna("secc"),  lineas.columna("vendor"), lineas.columna("stpetic"),
              lineas.columna("numbal")},
      columnaDia(cabeceras.columna(DiaDeFila(CatalogoCabeceras()))),
      columnaCliente(cabeceras.columna("codcli")) {
    cabeceras.contexto = lineas.contexto = contexto;
}

// Day and hour count as texts, the rest by value.
QString RecorridoTiquets::Clave::de(const Values& fila) const {
    // The bars keep neighbours apart: section 1 with seller 23 gives "1|23", section 12 with
    // seller 3 gives "12|3".
    QString clave = fila[fecha].text() + u'|' + fila[hora].text();
    for (const int columna : {numero, seccion, vendedor, estado, balanza})
        clave += u'|' + QString::number(fila[columna].whole());
    return clave;
}

// A day's lines in one go: no index finds a ticket's number by its value.
RecorridoTiquets::LineasPorTiquet RecorridoTiquets::leerLineas(QDate dia, const Value& fecha,
                                                               const Seleccion& pendientes) const {
    Seleccion cuales = pendientes;
    // A header without a valid day still gets its lines, by the text of the date alone.
    cuales.porDias = dia.isValid();
    cuales.desde = cuales.hasta = dia;
    Values valores;
    // The date's placeholder comes last, so its value must be appended after those of the
    // condition.
    const QString condicion = cuales.condicion(lineas.catalogo, valores) + " and date=?";
    LineasPorTiquet lineasDelDia;
    // Read in order of line number, and appending keeps that order within each ticket.
    for (const Values& fila : lineas.leer(base, condicion, valores << fecha, "val(numlin)"))
        lineasDelDia[deLinea.de(fila)].append(fila);
    return lineasDelDia;
}

void RecorridoTiquets::recorrer(const Seleccion& seleccion, bool unaVez, const OpcionesExportacion& opciones,
                                const std::function<void(const TiquetCompuesto&)>& escribir) {
    Scan filas = cabeceras.leer(base, seleccion, DiaDeFila(cabeceras.catalogo));
    const bool soloPendientes = seleccion.pendientes == Seleccion::SoloNO;
    LineasPorTiquet lineasDelDia;
    std::optional<LineasPorTiquet> todas;
    QSet<QString> conLineas;
    Values diaLeido;
    QDate dia;
    PumpClock eventos;
    for (qint64 hechas = 0; const Values& fila : filas) {
        eventos.step();
        // The text of the date counts beside the day, because leerLineas searches by that text:
        // two spellings of one day need two readings.
        if (const Values suDia{fila[columnaDia], fila[deCabecera.fecha]}; suDia != diaLeido) {
            diaLeido = suDia;
            dia = fila[columnaDia].date();
            lineasDelDia = leerLineas(dia, fila[deCabecera.fecha], seleccion);
            // These lines belong to the day before; they are read again only if a ticket needs
            // them.
            todas.reset();
        }
        // Must be set before any line of this ticket is written, since their layout may draw on
        // the header's text.
        lineas.contexto.cabecera = cabeceras.linea(fila);
        TiquetCompuesto tiquet{.texto = {lineas.contexto.cabecera},
                               .filaCabecera = Maqueta::rowId(fila),
                               .filasLineas = {},
                               .numeros = {.balanza = fila[deCabecera.balanza].whole(),
                                           .seccion = fila[deCabecera.seccion].whole(),
                                           .numero = fila[deCabecera.numero].whole(),
                                           .cliente = fila[columnaCliente].whole(),
                                           .vendedor = fila[deCabecera.vendedor].whole()},
                               .dia = dia};
        const QString clave = deCabecera.de(fila);
        // Of two headers with the same key, take leaves nothing for the second, while value gives
        // both the same lines.
        QList<Values> suyas = unaVez ? lineasDelDia.take(clave) : lineasDelDia.value(clave);
        // An export of lines alone may have marked them while this ticket waited.
        if (soloPendientes && suyas.isEmpty() && !conLineas.contains(clave)) {
            // Read without any condition on the mark, once until the day changes. A key that has
            // come up before doesn't get here, so a twin header isn't given lines that its first
            // one has had.
            if (!todas) todas = leerLineas(dia, fila[deCabecera.fecha], {});
            suyas = todas->take(clave);
        }
        conLineas.insert(clave);
        for (const Values& linea : suyas) {
            tiquet.texto << lineas.linea(linea);
            // One row can give two lines of text but adds one row id, so texto and filasLineas
            // don't match by position.
            if (const auto segunda = repetida.de(linea)) tiquet.texto << *segunda;
            tiquet.filasLineas << Maqueta::rowId(linea);
        }
        escribir(tiquet);
        opciones.avance(++hechas, filas.count());
    }
}
