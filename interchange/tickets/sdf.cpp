/*
 * Writes the pending tickets as fixed-width text, a header record in one file and the line records
 * in another. The two Registro objects name the columns that the reader selects and later format
 * the rows it brings, so a field is added in one place. Both files are rotated before the first
 * record is written. Lines and marks then go ticket by ticket to one TicketAppender, and commit
 * comes after the last ticket.
 */
#include "interchange/tickets/sdf.h"

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "interchange/marks/appender.h"
#include "interchange/records/registro.h"
#include "interchange/records/tiquets.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"

using namespace campo;

namespace {

CampoRegistro dinero(const QString& columna) {
    return {{columna}, [](const DatosCampo& d) { return conSigno(d[0].number() * 100, 7); }};
}

// Columns: units, weight.
QString cantidad(const DatosCampo& d) {
    // Units go as they are, and only without them does the weight go, in thousandths: units 0 and
    // weight 1.25 give 1250.
    return conSigno(d[0].isTrue() ? d[0].number() : d[1].number() * 1000, 9);
}

CampoRegistro articulo() {
    // Both forms fill six places, so the record keeps its length. The mode is read when the record
    // is built, not for each row.
    if (!Marcas.ModoUpper) return entero("t.code", 6);
    return {{"c.seccion", "t.code"}, [](const DatosCampo& d) -> QString {
                return cifras(d[0].number(), 2) + cifras(PluDeCodigo(int(d[1].whole())), 4);
            }};
}

// clang-format off
Registro registroCabecera() {
    return {entero("c.nume", 5),
            "        ",
            entero("c.seccion", 2),
            entero("c.vended", 4),
            entero("c.balanza", 2),
            entero("c.numlin", 2),
            entero("c.lincan", 2),
            dinero("c.importe"),
            hora("c.hora"),
            "    00",
            Marcas.ModoUpper ? "000000" : entero("c.codcli", 6),
            fecha("c.fecha"),
            "  "};
}

Registro registroLinea() {
    return {"00",
            fecha("c.fecha"),
            "  ",
            hora("c.hora"),
            entero("c.vended", 4),
            entero("t.nume", 5),
            "0",
            entero("c.balanza", 2),
            entero("t.numlin", 2),
            articulo(),
            dinero("t.price"),
            {{"t.units", "t.weight"}, cantidad},
            siNegativo("t.amount", "1", "0"),
            siCero("t.units", "0", "1"),
            siCero("t.lincan", "0", "1"),
            dinero("t.amount"),
            "1"};
}
// clang-format on

// Gives the path of the file itself.
QString rotar(const QString& nombre) {
    const QString sdf = besideProgram(nombre + ".sdf"), bak = besideProgram(nombre + ".bak");
    if (!isPlainFile(sdf)) return sdf;
    // The older copy has to move on first. The other way round, `.old` would get the state that
    // has just become `.bak`.
    if (isPlainFile(bak)) copyFile(bak, besideProgram(nombre + ".old"));
    copyFile(sdf, bak);
    return sdf;
}

}  // namespace

Exportacion ExportarTiquetsSdf() {
    return IntentarExportacion("cabtqt.sdf", [](Exportacion& hecha) {
        const Database tienda = AbrirBaseDatos();
        TicketAppender salida(tienda);
        const QString cabeceras = rotar("cabtqt"), lineas = rotar("tiquet");
        for (const QString& fichero : {cabeceras, lineas}) salida.write(fichero, {});

        const Registro cabecera = registroCabecera(), linea = registroLinea();
        LectorTiquets pendientes(tienda, cabecera.columnas(), linea.columnas());
        EscribirLog(pendientes.consulta);
        pendientes.recorrer([&](const TiquetLeido& tiquet) {
            salida.writeLine(cabeceras, cabecera.linea(tiquet.cabecera));
            for (const Values& fila : tiquet.lineas) salida.writeLine(lineas, linea.linea(fila));
            tiquet.marcar(std::bind_front(&TicketAppender::mark, &salida));
            salida.endTicket();
            return true;
        });
        // This runs whatever recorrer has answered, with the tickets gathered until then.
        salida.commit();
        hecha.ficheros << cabeceras << lineas;
    });
}
