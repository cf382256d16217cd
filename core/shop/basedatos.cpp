/*
 * Opens the shop database and bridges the time in which another program keeps it. AbrirEsperando()
 * repeats the opening, with pauses in which events run, and AbrirBaseDatos() turns its last error
 * into a message for the user.
 */
#include "core/shop/basedatos.h"

#include <QElapsedTimer>
#include <QThread>

#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "platform/pump/pump.h"

int EsperaBaseDatos = 25000;

Database AbrirEsperando(const QString& ruta, const std::function<bool(const DatabaseError&)>& pasara) {
    QElapsedTimer waiting;
    waiting.start();
    while (true) {
        try {
            return Database::open(ruta);
        } catch (const DatabaseError& error) {
            // The clock is looked at only after a failed try, so a limit of 0 still gives one.
            if (waiting.elapsed() >= EsperaBaseDatos || !pasara(error)) throw;
        }
        QThread::msleep(100);
        HacerEventos();
    }
}

Database AbrirBaseDatos(bool soloLectura) {
    try {
        // The predicate accepts every error, so even one that isn't InUse is retried until the
        // time is up.
        const Database base = AbrirEsperando(Rutas.RutaBaseDatos, [](const DatabaseError&) { return true; });
        return soloLectura ? Database::open(Rutas.RutaBaseDatos, true) : base;
    } catch (const DatabaseError& error) {
        QString text = LeerTextoIdioma(Txt::BaseEnUso);
        if (!EstaEnUso(error))
            text = u"%1: %2 %3"_qs.arg(LeerTextoIdioma(Txt::ErrorAlAbrirBase), QString::number(error.number),
                                       error.description);
        throw FatalError(text, {.exit = FatalError::Exit::Quick, .announced = !EstaEnUso(error)});
    }
}

Database RetenerBaseDatos() {
    try {
        return Database::open(Rutas.RutaBaseDatos);
    } catch (const DatabaseError&) {
        return {};
    }
}
