#include "interchange/templates/maqueta.h"

#include "core/log/log.h"
#include "interchange/templates/valores.h"
#include "platform/text/lines.h"

// Blanks go by the template's positions, not by what has been written: a decimal amount that is shorter than
// its element shifts the rest of the line, and separated files rely on that.
Maqueta::Maqueta(const Plantilla& plantilla, const Catalogo& catalogo) : catalogo(catalogo) {
    for (const ElementoPlantilla& elemento : plantilla.elementos) {
        if (elemento.ancho() < 1) continue;
        Pieza pieza{.blancos = qMax(0, elemento.inicio - 1 - largo),
                    .ancho = elemento.ancho(),
                    .extra = elemento.extra,
                    .forma = nullptr,
                    .rotulo = plantilla.nombre + ": " + elemento.rotulo};
        largo += pieza.blancos;
        if (const ElementoCatalogo* conocido = catalogo.buscar(elemento.codigo())) {
            pieza.forma = conocido->forma;
            for (size_t i = 0; const QString& sql : conocido->columnas) pieza.columnas.at(i++) = columna(sql);
            largo += pieza.ancho;
            const bool esFecha = pieza.forma == forma::Fecha || pieza.forma == forma::Dia;
            if (esFecha && pieza.ancho < FormatearFechaExport("31/12/99").size())
                EscribirLog(pieza.rotulo + ": la columna es estrecha y corta la fecha");
        }
        piezas.push_back(pieza);
    }
    for (const Pieza& signo : piezas)
        for (Pieza& pieza : piezas)
            if (signo.forma == forma::Signo && signo.columnas[0] == pieza.columnas[0])
                pieza.conOtroSigno = true;
}

int Maqueta::columna(const QString& sql) {
    if (!columnas.contains(sql)) columnas.append(sql);
    return int(columnas.indexOf(sql));
}

Scan Maqueta::leer(const Database& base, const Seleccion& seleccion, const QString& orden) const {
    Values valores;
    const QString condicion = seleccion.condicion(catalogo, valores);
    return leer(base, condicion, valores, orden);
}

Scan Maqueta::leer(const Database& base, const QString& condicion, const Values& valores,
                   const QString& orden) const {
    QStringList leidas = columnas;
    // The files of old months have none.
    if (const qsizetype factura = leidas.indexOf("factura"); factura >= 0)
        if (!base.hasColumn(catalogo.tabla, "factura")) leidas[factura] = "null";
    return Scan(base,
                u"select %1 from %2 where %3 order by %4,rowid"_qs.arg(leidas.join(u','), catalogo.tabla,
                                                                       condicion, orden),
                valores);
}

QString Maqueta::linea(const Values& fila) const {
    QString texto;
    texto.reserve(largo);
    for (const Pieza& pieza : piezas) {
        texto.resize(texto.size() + pieza.blancos, u' ');
        if (pieza.forma)
            texto += pieza.forma(
                {fila, pieza.columnas, pieza.ancho, pieza.extra, contexto, pieza.rotulo, pieza.conOtroSigno});
    }
    return onOneLine(texto);
}
