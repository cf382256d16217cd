#include "interchange/host/lista.h"

#include <QDeadlineTimer>

#include "core/log/log.h"
#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "importcontrol/layout/layout.h"
#include "interchange/host/anfitrion.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"

namespace {

QStringList nombresDe(QString lista) {
    if (lista.isEmpty() && hasMarker("multiimp.ord"))
        lista = readWritten(readTextLines(besideProgram("multiimp.ord")).value(0)).first();
    QStringList nombres = trimBlanks(lista.mid(1)).split(u'\\');
    if (nombres.last().isEmpty()) nombres.removeLast();
    return nombres;
}

}  // namespace

BalanceImport BalanceDe(const ResultadoImport& resultado) {
    if (!resultado.HabiaFichero) return BalanceImport::SinFicheros;
    if (resultado.Exito != ImportHecha) return BalanceImport::Fallido;
    return resultado.Rechazadas > 0 ? BalanceImport::ConRechazos : BalanceImport::Hecho;
}

ResultadoLista RealizarImportacion(const QString& lista) {
    EscribirLog(u"RealizarImportacion.:%1 :%2"_qs.arg(Rutas.EnlaceMaj ? "True" : "False", Rutas.RutaMaj));
    const QStringList nombres = nombresDe(lista);
    ResultadoLista total;
    if (nombres.isEmpty()) return total;
    Estado.ErrorComunicacion = 0;

    // A shop that gets a version of its own takes no more common files.
    bool conVersionPropia = false;
    for (const QString& nombre : nombres) {
        QString fichero = nombre;
        if (Estado.ModoMultitienda && isBareName(nombre)) {
            const QString propio = digits(Estado.NumeroTienda, 2) + nombre;
            if (hasMarker(propio)) {
                conVersionPropia = true;
                fichero = propio;
            } else if (conVersionPropia || !hasMarker(nombre)) {
                continue;
            }
        }
        const ResultadoImport resultado = Importar_Background(
            fichero, {},
            {.NombreComun = trimBlanks(nombre), .Detener = [] { return Estado.ErrorComunicacion == 1; }});
        total = {resultado.Exito, std::max(total.Balance, BalanceDe(resultado))};
        if (nombre == u"bal.dat" && !ApartarBalDat(resultado))
            total.Balance = std::max(total.Balance, BalanceImport::ConRechazos);
    }
    if (hasMarker("asign.tst")) AsignarPosicionesFamilias();
    return total;
}

bool ApartarBalDat(const ResultadoImport& resultado) {
    if (!Rutas.EnlaceMaj || !resultado.Tomado("bal.dat") || !hasMarker("bal.dat")) return true;
    try {
        const QString fichero = besideProgram("bal.dat");
        replaceFile(besideProgram("bal.bck"), readFile(fichero));
        for (const QDeadlineTimer pausa(3000); !pausa.hasExpired();) HacerEventos();
        removeFile(fichero);
        return true;
    } catch (const FileError& error) {
        EscribirLog("bal.dat no se ha apartado: " + QString::fromUtf8(error.what()));
        return false;
    }
}
