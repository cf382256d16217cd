#include "scale/send/filasencamino.h"

#include <QElapsedTimer>

#include "core/log/reunido.h"
#include "core/shop/tienda.h"
#include "platform/pump/pump.h"
#include "scale/link/comunicacion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"
#include "scale/send/marco.h"

namespace {

// While a group is open, the scale's sales may wait for its rows: a slow scale gets small ones.
constexpr int menorGrupo = 16, mayorGrupo = 512;
constexpr qint64 milisegundosPorGrupo = 100;

// Rows on their way to the scale, together.
struct Juntas {
    const char* nombre;  // of a row in the log
    TablaBalanza balanza;
    QList<FilaEnvio> filas;
    Values rechazados;         // codes
    qsizetype hechas = 0;      // so many of the rows are written or refused
    qint64 trabajo = 0;        // of the scale, in milliseconds
    std::exception_ptr fallo;  // what ended it before the last row

    void escribir();

  private:
    void escribirHasta(qsizetype fin);
};

void Juntas::escribir() {
    if (filas.isEmpty()) return;
    QElapsedTimer reloj;
    reloj.start();
    GrupoBalanza grupo;
    const qint64 viaje = reloj.restart();  // what the network takes
    try {
        escribirHasta(filas.size());
    } catch (const ServerError& error) {
        if (error.groupLost()) throw;
        fallo = std::current_exception();
    }
    trabajo = reloj.elapsed() - viaje;
    grupo.confirmar();
}

// Where the scale refuses some, their halves go by themselves, down to the row that is to blame.
void Juntas::escribirHasta(qsizetype fin) {
    const QList<FilaEnvio> siguientes = filas.sliced(hechas, fin - hechas);
    if (siguientes.size() == 1) {
        const Value codigo = siguientes[0].codigo;
        if (!enviarFila(nombre + codigo.text(), [&] { balanza.escribir(siguientes); })) rechazados += codigo;
        hechas = fin;
        return;
    }
    try {
        balanza.escribir(siguientes);
        hechas = fin;
        return;
    } catch (const ServerError& error) {
        if (error.groupLost()) throw;
        ConexionBalanza.errors.clear();
    }
    escribirHasta(hechas + siguientes.size() / 2);
    escribirHasta(fin);
}

}  // namespace

FilasEnCamino::FilasEnCamino(const Database& tienda, Dato dato, bool soloCambios)
    : tienda(tienda), tabla(tablaEnvio(dato)), rechazos(cuantosRechazos()) {
    QString sql = u"update %1 set %2=? where %3"_qs.arg(tabla.nombre, tabla.marca, tabla.suyas);
    Values valores{Enviando};
    if (soloCambios) sql += u" and "_qs + porEnviar(tabla.marca);
    total = tienda.execute(sql, valores);
}

FilasEnCamino::~FilasEnCamino() {
    if (total == 0) return;
    try {
        tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(tabla.nombre, tabla.marca),
                       {Intentado, Enviando});
    } catch (const DatabaseError&) {
        // They wait with the mark that they have.
    }
}

void FilasEnCamino::enviadas(const Values& filas) const {
    const QString sql = u"update %1 set %2=? where rowid=? and %2=?"_qs.arg(tabla.nombre, tabla.marca);
    storeTogether(tienda, [&](const Database&) {
        for (const Value& fila : filas) tienda.execute(sql, {Enviado, fila, Enviando});
    });
}

void FilasEnCamino::enviadas() const {
    if (total > 0 && cuantosRechazos() == rechazos)
        tienda.execute(u"update %1 set %2=? where %2=?"_qs.arg(tabla.nombre, tabla.marca),
                       {Enviado, Enviando});
}

void FilasEnCamino::aplazar(const Value& fila) const {
    tienda.execute(u"update %1 set %2=? where rowid=?"_qs.arg(tabla.nombre, tabla.marca), {Intentado, fila});
}

// The "+" keeps the query on the index of its order: all rows may have this flag.
QString FilasEnCamino::esperan(const QString& alias) const {
    return u"+%1%2='%3'"_qs.arg(alias, tabla.marca, Enviando);
}

// Tells how many milliseconds the scale has worked on it.
qint64 FilasEnCamino::enviarGrupo(const Envio& envio, Recordset& filas) const {
    const LogReunido log;
    Values codigos;
    for (Recordset& fila : filas) codigos += fila[envio.codigo].value();
    Juntas juntas{envio.nombre, TablaBalanza(envio.tabla, {envio.clave}, codigos)};

    struct Probada {
        Value fila, codigo;
        qsizetype escritura = -1;  // its place in `juntas`
    };
    std::vector<Probada> probadas;
    for (Recordset& fila : filas) {
        Probada& probada = probadas.emplace_back(fila["fila"], fila[envio.codigo]);
        const auto componer = [&] {
            const std::optional<FilaEnvio> compuesta = envio.componer(fila, juntas.balanza);
            if (!compuesta) return;
            const bool repetida = !juntas.filas.isEmpty() && juntas.filas.last().codigo == probada.codigo;
            if (repetida) juntas.filas.removeLast();  // the last one counts
            probada.escritura = juntas.filas.size();
            juntas.filas += *compuesta;
        };
        if (!enviarFila(envio.nombre + probada.codigo.text(), componer)) juntas.rechazados += probada.codigo;
        AvanzarBarraMonitor();
    }
    juntas.escribir();

    Values llegadas;
    for (const auto& [fila, codigo, escritura] : probadas) {
        if (juntas.rechazados.contains(codigo)) {
            aplazar(fila);
            envio.rechazada(codigo);
        } else if (escritura < juntas.hechas) {
            llegadas += fila;
        }
    }
    enviadas(llegadas);
    if (juntas.fallo) std::rethrow_exception(juntas.fallo);
    return juntas.trabajo;
}

bool FilasEnCamino::enviar(const Envio& envio) const {
    if (total == 0) return ComunicacionBalanza::sigue();
    int cuantas = menorGrupo;
    Value desde = std::numeric_limits<int>::min();
    while (ComunicacionBalanza::sigue()) {
        Recordset filas = tienda.query(envio.consulta + u" limit %1"_qs.arg(cuantas), {desde});
        if (filas.eof()) return true;
        desde = filas[envio.codigo];
        const qint64 trabajo = enviarGrupo(envio, filas);
        if (trabajo > milisegundosPorGrupo) cuantas = std::max(cuantas / 2, 1);
        if (trabajo < milisegundosPorGrupo / 2) cuantas = std::min(cuantas * 2, mayorGrupo);
        Balanza_ComOK();
        HacerEventos();
    }
    return false;
}
