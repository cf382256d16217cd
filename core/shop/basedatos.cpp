#include "core/shop/basedatos.h"

#include <QElapsedTimer>
#include <QThread>

#include "core/start/fin.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/pump/pump.h"

Database AbrirBaseDatos(bool soloLectura) {
    QElapsedTimer waiting;
    waiting.start();
    while (true) {
        try {
            return Database::open(Rutas.RutaBaseDatos, soloLectura);
        } catch (const DatabaseError& error) {
            if (waiting.elapsed() >= EsperaBaseDatos) {
                const QString text =
                    error.number == DatabaseError::InUse
                        ? LeerTextoIdioma(972)
                        : QString(LeerTextoIdioma(973) + ": " + QString::number(error.number) + ' ' +
                                  error.description + "\r\n" + LeerTextoIdioma(974));
                showMessage(text, Icon::Critical);
                FinalizarPrograma(true, 1);
            }
        }
        QThread::msleep(100);
        HacerEventos();
    }
}

void CerrarBaseDatos(Database& base) { base.close(); }
