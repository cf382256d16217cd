/*
 * Runs the capture steps and does their common work. ejecutarPaso hands the shop database to a
 * step and turns its exceptions into reports; the step walks the scale's rows with recorrer and
 * fills each shop row with traspasar, which writes through poner. A value that the shop refuses is
 * remembered in ultimoRechazo until ejecutarPaso logs it, so steps must run one after another and
 * not inside each other.
 */
#include "scale/capture/paso.h"

#include <QElapsedTimer>

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"
#include "scale/link/texto.h"
#include "scale/send/tablabalanza.h"

namespace {

// The time is looked at after each row, so a group has at least one: with rows of 30 ms it closes
// after the fourth, at 120 ms.
constexpr qint64 milisegundosPorGrupo = 100;

QString ultimoRechazo;  // of a column, in the step that runs

QString recortado(const Value& valor, int largo) {
    const QString texto = trimBlanks(valor.text());
    // Trimmed again because the cut may end on a blank: "abc def" cut to 4 is "abc " and becomes
    // "abc".
    return largo > 0 ? trimBlanks(texto.left(largo)) : texto;
}

void informar(const char* nombre, int numero, const QString& descripcion) {
    MostrarYAnotar(
        u"Error en %1 -->Err:%2 desc.:%3"_qs.arg(QLatin1String(nombre)).arg(numero).arg(descripcion));
}

}  // namespace

std::vector<Traspaso> presentes(std::span<const Traspaso> traspasos, const ServerRows& filas) {
    std::vector<Traspaso> hay;
    for (const Traspaso& uno : traspasos)
        if (filas.hasColumn(QString::fromLatin1(uno.origen))) hay.push_back(uno);
    return hay;
}

void traspasar(Recordset& fila, const FilaBalanza& origen, const std::vector<Traspaso>& traspasos) {
    for (const auto& [columna, nombre, forma, largo] : traspasos) {
        const Value valor = origen[nombre];
        // Comes before the test for null, because this form alone writes a null over what the shop
        // has.
        if (forma == Traspaso::Igual) {
            poner(fila, columna, valor);
        } else if (valor.isNull()) {
            continue;
        } else if (forma == Traspaso::Numero) {
            poner(fila, columna, valor);
        } else if (forma == Traspaso::Logico) {
            poner(fila, columna, valor.isTrue());
        } else if (forma == Traspaso::SoloUno) {
            poner(fila, columna, valor.whole() == 1);
        } else {
            const QString texto = recortado(valor, largo);
            // The shop's text goes through the same conversion and cut as the scale's before they
            // are compared. If the shop has 60 characters and the scale the first 50 of them, the
            // two match and the shop keeps its 60.
            if (forma == Traspaso::Comienzo &&
                yaVale(texto, recortado(ConvertirTextoBalanza(trimBlanks(fila[columna].text())), largo)))
                continue;
            poner(fila, columna, forma == Traspaso::Texto ? Value(texto) : AdaptarTextoCapturado(texto));
        }
    }
}

void poner(Recordset& fila, const char* columna, const Value& valor) {
    try {
        fila[columna] = valor;
    } catch (const DatabaseError& error) {
        // Too long or out of range for the shop: the rest of the record is worth having.
        ultimoRechazo = u"Err.:%1 --- %2"_qs.arg(error.description, QString::number(error.number));
    }
}

bool editarOAnadir(Recordset& fila) {
    const bool nueva = fila.eof();
    if (nueva) {
        fila.addNew();
    } else {
        fila.edit();
    }
    return nueva;
}

bool recorrer(const Database& tienda, const ServerRows& filas,
              const std::function<void(const FilaBalanza&)>& guardar) {
    IniciarBarraMonitor(double(filas.size()));
    for (size_t i = 0; i < filas.size();) {
        storeTogether(tienda, [&](const Database&) {
            QElapsedTimer reloj;
            reloj.start();
            do {
                guardar(filas[i]);
                AvanzarBarraMonitor();
            } while (++i < filas.size() && reloj.elapsed() < milisegundosPorGrupo);
        });
        Balanza_ComOK();
        HacerEventos();
        // A stop is noticed only here, between groups, so the rows already stored stay in the
        // shop.
        if (!ComunicacionBalanza::sigue()) return false;
    }
    return true;
}

void ejecutarPaso(const char* nombre, const std::function<void(const Database& tienda)>& paso) {
    try {
        paso(Tienda());
    } catch (const ServerError& error) {
        informar(nombre, error.number, error.description);
        Estado.EstadoEnlace = 1000;
        Balanza_ComError();
    } catch (const DatabaseError& error) {
        informar(nombre, error.number, error.description);
        AvisarFallo(errorText(error));
    }
    // Stands after the handlers, so that a refusal is logged even when the step failed later. The
    // exchange empties the text, or the next step would log it again.
    if (!ultimoRechazo.isEmpty()) EscribirLog(std::exchange(ultimoRechazo, {}));
}
