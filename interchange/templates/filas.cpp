#include "interchange/templates/filas.h"

#include <QScopedValueRollback>

#include "platform/files/filewriter.h"
#include "platform/text/records.h"

std::optional<QString> LineaRepetida::de(const Values& fila) const {
    if (fila[cancelada].text() != u"1") return {};
    const QScopedValueRollback repetida(maqueta.contexto.repetida, true);
    const QString linea = maqueta.linea(fila);
    if (isBlank(linea)) return {};
    return linea;
}

bool EscribirFilas(const Database& base, Maqueta maqueta, const FicheroDeFilas& fichero,
                   const OpcionesExportacion& opciones) {
    std::optional<LineaRepetida> repetida;
    if (fichero.repetirCanceladas) repetida.emplace(maqueta);
    Scan filas = maqueta.leer(base, fichero.seleccion, fichero.orden);
    if (filas.count() == 0) return false;

    FileWriter salida(fichero.ruta);
    ExportedRows escritas;
    const ExportMark marca = maqueta.marca();
    if (!fichero.titulos.isEmpty()) salida.writeLine(fichero.titulos);
    for (qint64 hechas = 0; const Values& fila : filas) {
        salida.writeLine(maqueta.linea(fila).prepend(fichero.prefijo));
        if (const auto segunda = repetida ? repetida->de(fila) : std::nullopt) salida.writeLine(*segunda);
        if (fichero.marcar) escritas.add(marca, Maqueta::rowId(fila));
        opciones.avance(++hechas, filas.count());
    }
    salida.commit();
    if (opciones.entregar(fichero.ruta)) escritas.mark(base, fichero.nota);
    return true;
}
