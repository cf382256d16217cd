/*
 * Gives the steps of a send their common handling of errors. enviarFila sorts what a write throws:
 * an error of the row alone is counted and the send goes on, anything wider is thrown on and ends
 * in pasoEnvio, which reports it and returns normally. The counts and the last failure are shared
 * by the whole process and grow until one of the tomar functions fetches and resets them.
 * GrupoBalanza puts several writes into one transaction.
 */
#include "scale/send/marco.h"

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"

void pasoEnvio(const char* nombre, const std::function<void(const Database&)>& trabajo) {
    const auto contar = [&](int numero, const QString& descripcion) {
        EscribirLog(u"Error en %1:%2 Descr.:%3"_qs.arg(QLatin1String(nombre)).arg(numero).arg(descripcion));
        Balanza_ComError();
    };
    try {
        // Tienda() is called inside the try, so a DatabaseError from it is reported like one from
        // the step.
        trabajo(Tienda());
    } catch (const ServerError& error) {
        contar(error.number, error.description);
    } catch (const DatabaseError& error) {
        contar(error.number, error.description);
        AvisarFallo(errorText(error));
    }
}

namespace {

// Refusals since the last tomarRechazos(), and how many of these had an error that esDelDato
// doesn't list.
int rechazos = 0, pasajeros = 0;  // of them
QString fallo;

// The next row would fare no better.
bool esDeTodas(const ServerError& error) {
    constexpr int discoLleno = 1021, sinColumna = 1054, tablaLlena = 1114, sinDerecho = 1142, sinTabla = 1146;
    for (const int numero : {discoLleno, sinColumna, tablaLlena, sinDerecho, sinTabla})
        if (error.number == numero) return true;
    return error.groupLost();
}

// The next send would fare no better with this row. A duplicate or a missing or remaining relative is no such
// error: it may be gone by the time the others have been sent.
bool esDelDato(const ServerError& error) {
    constexpr int nulo = 1048, paquete = 1153, fueraDeRango = 1264, cortado = 1265, malValor = 1292,
                  malTexto = 1366, largo = 1406, contraRegla = 4025;
    for (const int numero : {nulo, paquete, fueraDeRango, cortado, malValor, malTexto, largo, contraRegla})
        if (error.number == numero) return true;
    return false;
}

}  // namespace

void anotarRechazo(const QString& que, const ServerError& error) {
    if (!esDelDato(error)) ++pasajeros;
    anotarRechazo(que, error.description);
}

void anotarRechazo(const QString& que, const QString& motivo) {
    ++rechazos;
    ConexionBalanza.errors.clear();
    MostrarYAnotar("La balanza rechaza " + que + ": " + motivo);
}

bool enviarFila(const QString& que, const std::function<void()>& escribir) {
    try {
        escribir();
        return true;
    } catch (const ServerError& error) {
        if (esDeTodas(error)) throw;
        anotarRechazo(que, error);
    } catch (const DatabaseError& error) {
        // OutOfRange is the one database error that concerns just this row; the others end the
        // step.
        if (error.number != DatabaseError::OutOfRange) throw;
        anotarRechazo(que, error.description);
    }
    return false;
}

bool cabe(const std::function<void()>& escribir) {
    constexpr int ocupado = 1062;
    return ConexionBalanza.takes(escribir, [](const ServerError& error) { return error.number == ocupado; });
}

// Only the latest reason is kept; an earlier one that nobody has taken is overwritten, though it
// has been shown and logged.
void anotarFallo(const QString& motivo) { MostrarYAnotar(fallo = motivo); }

QString tomarFallo() { return std::exchange(fallo, {}); }

int cuantosRechazos() { return rechazos; }

// Also true when nothing was refused.
bool todosDelDato() { return pasajeros == 0; }

int tomarRechazos() {
    pasajeros = 0;
    return std::exchange(rechazos, 0);
}

// By autocommit, because older servers can't prepare a "start transaction".
GrupoBalanza::GrupoBalanza() { ConexionBalanza.execute("set autocommit=0"); }

void GrupoBalanza::confirmar() {
    abierto = false;
    ConexionBalanza.execute("commit");
    ConexionBalanza.execute("set autocommit=1");
}

GrupoBalanza::~GrupoBalanza() {
    // Still open means that confirmar() wasn't reached, as when an error leaves the block.
    if (!abierto) return;
    // A destructor that lets an exception out ends the program, hence the catch.
    try {
        ConexionBalanza.execute("rollback");
        ConexionBalanza.execute("set autocommit=1");
    } catch (const ServerError&) {
        // The connection is gone, and the group with it.
    }
}
