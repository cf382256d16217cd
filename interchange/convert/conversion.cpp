/*
 * Reads the fields of article files and writes their lines as records of `global.dat`. The price
 * readers throw LineaErronea for text they don't accept, and ConvertirAGlobalDat() catches it line
 * by line, so a rejected line changes the result to `ConRechazos` but doesn't stop the others.
 */
#include "interchange/convert/conversion.h"

#include <algorithm>

#include "core/log/log.h"
#include "core/log/reunido.h"
#include "core/shop/lotes.h"
#include "importcontrol/layout/values.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

// Older systems end their files with Ctrl-Z.
bool LineaVacia(const QString& linea) { return QStringView(linea).trimmed().isEmpty() || linea == u"\x1A"; }

int EnteroDe(const QString& campo) {
    constexpr double tope = 999'999'999;  // wider than any field
    // Limited while still a double, because converting one beyond the range of int is undefined: a
    // field of twelve nines gives 999999999.
    return int(std::clamp(roundHalfUp(leadingNumber(campo)), -tope, tope));
}

double PrecioDe(const QString& campo) {
    if (isBlank(campo)) return qQNaN();
    if (const QString fallo = priceFault(campo); !fallo.isEmpty()) throw LineaErronea(fallo);
    return leadingNumber(campo);
}

double CentimosDe(const QString& campo) {
    if (const QString fallo = centsFault(campo); !fallo.isEmpty()) throw LineaErronea(fallo);
    return PrecioDe(campo);
}

void PonerCaducidad(RegArticulo& articulo, const QString& dias) {
    // A field of "1200" is stored as 999 and the difference logged.
    articulo.caducidad = qMin(EnteroDe(dias), 999);
    if (articulo.caducidad < EnteroDe(dias))
        EscribirLog(u"Artículo %1: caducidad de 999 días y no de %2"_qs.arg(articulo.codigo).arg(dias));
}

Convertido ConvertirAGlobalDat(const QString& nombre, const QStringList& lineas,
                               const std::function<QStringList(const QString&)>& registros) {
    const LogReunido reunido;
    Convertido resultado = Convertido::Hecha;
    if (hasMarker("global.dat")) EscribirLog(nombre + " sustituye al global.dat anterior");
    FileWriter salida(besideProgram("global.dat"));
    for (const QString& linea : lineas) {
        if (LineaVacia(linea)) continue;
        try {
            // `registros` returns the whole list before the first record is written, so a line
            // that throws leaves none of its records behind.
            for (const QString& registro : registros(linea)) salida.writeLine(registro);
        } catch (const LineaErronea& error) {
            EscribirLog(u"%1 NOK --> %2 : %3"_qs.arg(nombre, linea, QString::fromUtf8(error.what())));
            resultado = Convertido::ConRechazos;
        }
    }
    salida.commit();
    return resultado;
}
