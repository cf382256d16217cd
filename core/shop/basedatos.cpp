#include "core/shop/basedatos.h"

#include <QElapsedTimer>
#include <QThread>

#include "core/start/fatalerror.h"
#include "core/state/estado.h"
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
            if (waiting.elapsed() >= EsperaBaseDatos || !pasara(error)) throw;
        }
        QThread::msleep(100);
        HacerEventos();
    }
}

Database AbrirBaseDatos(bool soloLectura) {
    try {
        const Database base = AbrirEsperando(Rutas.RutaBaseDatos, [](const DatabaseError&) { return true; });
        return soloLectura ? Database::open(Rutas.RutaBaseDatos, true) : base;
    } catch (const DatabaseError& error) {
        const QString text =
            error.number == DatabaseError::InUse
                ? LeerTextoIdioma(Txt::BaseEnUso)
                : QString(LeerTextoIdioma(Txt::ErrorAlAbrirBase) + ": " + QString::number(error.number) +
                          ' ' + error.description + "\r\n" + LeerTextoIdioma(Txt::ProgramaSeCerrara));
        throw FatalError(text, {.exit = FatalError::Exit::Quick});
    }
}

void CerrarBaseDatos(Database& base) { base.close(); }
