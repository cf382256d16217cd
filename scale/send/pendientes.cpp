/*
 * Sends the waiting rows of one shop table and keeps their marks in step with the scale. The
 * constructor marks them '>', enviar() reads them in portions and enviarGrupo() writes each
 * portion in short transactions. Rows that arrived become '*', refused ones are put back to
 * PorEnviar, and the destructor turns any '>' that is left into '-'.
 */
#include "scale/send/pendientes.h"

#include <QElapsedTimer>

#include "core/log/reunido.h"
#include "core/shop/tienda.h"
#include "platform/pump/pump.h"
#include "scale/link/comunicacion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"
#include "scale/send/marco.h"

namespace {

constexpr int filasPorLectura = 500;
constexpr qint64 milisegundosPorGrupo = 100;

// After these the server has undone the whole group, not only the statement.
bool grupoPerdido(const ServerError& error) {
    constexpr int interbloqueo = 1213;
    return error.linkLost() || error.number == interbloqueo;
}

}  // namespace

Pendientes::Pendientes(const Database& tienda, const Tabla& tabla, bool soloCambios)
    : tienda(tienda), tabla(tabla) {
    const QString marca = QLatin1String(tabla.marca);
    QString sql = u"update %1 set %2='>' where %3"_qs.arg(QLatin1String(tabla.nombre), marca,
                                                          QLatin1String(tabla.condicion));
    // A null mark needs its own test, because null<>'*' isn't true in SQL.
    if (soloCambios) sql += u" and (%1 is null or %1<>'*')"_qs.arg(marca);
    total = tienda.execute(sql);
}

Pendientes::~Pendientes() {
    if (total == 0) return;
    try {
        tienda.execute(u"update %1 set %2='-' where %2='>'"_qs.arg(QLatin1String(tabla.nombre),
                                                                   QLatin1String(tabla.marca)));
    } catch (const DatabaseError&) {
        // They wait with the mark that they have.
    }
}

// The test for '>' leaves a row alone whose mark was changed while it was under way, so that
// change isn't taken for sent.
void Pendientes::enviadas(const Values& filas) const {
    const QString sql = u"update %1 set %2='*' where rowid=? and %2='>'"_qs.arg(QLatin1String(tabla.nombre),
                                                                                QLatin1String(tabla.marca));
    storeTogether(tienda, [&](const Database&) {
        for (const Value& fila : filas) tienda.execute(sql, {fila});
    });
}

void Pendientes::aplazar(const Value& fila) const {
    tienda.execute(u"update %1 set %2=? where rowid=?"_qs.arg(tabla.nombre, tabla.marca), {PorEnviar, fila});
}

// The alias must bring its own dot: "a." and tran_plu give a.tran_plu='>'.
QString Pendientes::esperan(const QString& alias) const {
    return alias + QLatin1String(tabla.marca) + "='>'";
}

// Short groups: while one is open, the scale's sales may wait for its rows.
void Pendientes::enviarGrupo(const Envio& envio, Recordset& filas, TablaBalanza& balanza) const {
    QElapsedTimer reloj;
    reloj.start();
    // Collected first and marked in the shop only after the commit; otherwise a rollback would
    // leave rows marked as sent that the scale lacks.
    Values llegadas;
    std::exception_ptr fallo;
    const LogReunido log;
    GrupoBalanza grupo;
    try {
        // The time is checked after a row, so a group has at least one. At 30 ms a row it ends
        // after the fourth, at 120 ms.
        do {
            const bool llegada = enviarFila(envio.nombre + filas[envio.codigo].text(),
                                            [&] { envio.escribir(filas, balanza); });
            llegada ? llegadas.append(filas["fila"].value()) : aplazar(filas["fila"]);
            AvanzarBarraMonitor();
            filas.moveNext();
        } while (!filas.eof() && ComunicacionBalanza::sigue() && reloj.elapsed() < milisegundosPorGrupo);
    } catch (const ServerError& error) {
        // Nothing of the group has stayed, so no row is marked; the destructor of `grupo` does the
        // rollback.
        if (grupoPerdido(error)) throw;
        // The rows before the failing one still stand: they are committed and marked before the
        // error goes on.
        fallo = std::current_exception();
    }
    grupo.confirmar();
    enviadas(llegadas);
    if (fallo) std::rethrow_exception(fallo);
}

bool Pendientes::enviar(const Envio& envio) const {
    if (total == 0) return ComunicacionBalanza::sigue();
    const QString consulta = envio.consulta + u" limit %1"_qs.arg(filasPorLectura);
    // The last code of a portion is the lower bound of the next, so the query has to give codes
    // above its parameter in ascending order. After codes 1 to 500 it is asked with 500.
    Value desde = std::numeric_limits<int>::min();
    while (ComunicacionBalanza::sigue()) {
        Recordset filas = tienda.query(consulta, {desde});
        if (filas.eof()) return true;
        Values codigos;
        for (Recordset& fila : filas) codigos += fila[envio.codigo].value();
        desde = codigos.last();
        // A new table for each portion, so that only the scale's rows with these codes are read.
        TablaBalanza balanza(envio.tabla, {envio.clave}, codigos);
        // No step here: enviarGrupo() moves `filas` on.
        for (filas.moveFirst(); !filas.eof() && ComunicacionBalanza::sigue();) {
            enviarGrupo(envio, filas, balanza);
            Balanza_ComOK();
            // Events get their turn between groups, while no transaction is open on the scale.
            HacerEventos();
        }
    }
    // False means stopped before the rows ran out.
    return false;
}
