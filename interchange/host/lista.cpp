/*
 * Imports a list of files one after another and reduces their results to one balance, which never
 * improves from file to file. RealizarImportacion() first has PrepararBalDat() make `bal.dat` from
 * the chain's files, then picks for each name the common file or the shop's own and hands it to
 * Importar_Background(). A `bal.dat` that was taken in is set aside by ApartarBalDat() before the
 * next name is looked at.
 */
#include "interchange/host/lista.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "interchange/convert/farnow.h"
#include "interchange/host/anfitrion.h"
#include "platform/files/barename.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/records.h"

namespace {

// The first character is dropped and the rest split: "Yfampos.dat\artcon.dat" gives `fampos.dat`
// and `artcon.dat`. A closing backslash, or an empty list, leaves one empty name at the end, which
// is removed.
QStringList nombresDe(QString lista) {
    if (lista.isEmpty() && hasMarker("multiimp.ord"))
        lista = readWritten(readTextLines(besideProgram("multiimp.ord")).value(0)).first();
    QStringList nombres = trimBlanks(lista.mid(1)).split(u'\\');
    if (nombres.last().isEmpty()) nombres.removeLast();
    return nombres;
}

// The other files needn't wait when the chain's folder fails.
BalanceImport prepararLista() {
    try {
        const int rechazadas = PrepararBalDat("RealizarImportacion");
        if (Rutas.ConEnlaceMaj()) pumpFor(2000);
        return rechazadas > 0 ? BalanceImport::ConRechazos : BalanceImport::SinFicheros;
    } catch (const FileError& error) {
        // The list still runs, but its balance starts at Fallido and stays there.
        EscribirLog("ConvertirFicherosFarnow: " + QString::fromUtf8(error.what()));
        return BalanceImport::Fallido;
    }
}

}  // namespace

int PrepararBalDat(const QString& quien) {
    EscribirLog(u"%1.:%2 :%3"_qs.arg(quien, Rutas.EnlaceMaj ? "True" : "False", Rutas.RutaMaj));
    if (!Rutas.ConEnlaceMaj()) return 0;
    const SistemaOcupado ocupado;
    const int rechazadas = ConvertirFicherosFarnow().Rechazadas;
    if (rechazadas > 0) EscribirLog(u"Líneas rechazadas, ver farnow.log: %1"_qs.arg(rechazadas));
    EscribirLog("Verificar si se ha Generado BAL.DAT");
    if (const QFileInfo fichero(besideProgram("bal.dat")); fichero.isFile())
        EscribirLog("Generado bal.dat con longitud:" + QString::number(fichero.size()));
    return rechazadas;
}

// Rejected lines count only when the import was completed: one that broke off with 3 of them is
// Fallido, not ConRechazos.
BalanceImport BalanceDe(const ResultadoImport& resultado) {
    if (!resultado.HabiaFichero) return BalanceImport::SinFicheros;
    if (resultado.Exito != ImportHecha) return BalanceImport::Fallido;
    return resultado.Rechazadas > 0 ? BalanceImport::ConRechazos : BalanceImport::Hecho;
}

ResultadoLista RealizarImportacion(const QString& lista) {
    ResultadoLista total{.Balance = prepararLista()};
    const QStringList nombres = nombresDe(lista);
    if (nombres.isEmpty()) return total;
    // Detener below reads this flag, so a stop left from an earlier run would also stop this one.
    Estado.ErrorComunicacion = 0;

    // A shop that gets a version of its own takes no more common files.
    bool conVersionPropia = false;
    for (const QString& nombre : nombres) {
        QString fichero = nombre;
        if (Estado.ModoMultitienda && isBareName(nombre)) {
            // Shop 7 looks for `07artcon.dat` before `artcon.dat`. A name with a folder is taken
            // as it stands.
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
        // A `bal.dat` that couldn't be set aside makes a good balance ConRechazos; Fallido stays.
        if (nombre == u"bal.dat" && !ApartarBalDat(resultado))
            total.Balance = std::max(total.Balance, BalanceImport::ConRechazos);
    }
    if (hasMarker("asign.tst")) AsignarPosicionesFamilias();
    return total;
}

bool ApartarBalDat(const ResultadoImport& resultado) {
    if (!Rutas.EnlaceMaj || !resultado.Tomado("bal.dat")) return true;
    const SistemaOcupado ocupado;
    if (!hasMarker("bal.dat")) return true;
    try {
        const QString fichero = besideProgram("bal.dat");
        // Stamped before it is read, so that a change during the copy or the wait shows. The file
        // then stays, although `bal.bck` has already been written.
        const FileStamp copiado(fichero);
        replaceFile(besideProgram("bal.bck"), readFile(fichero));
        pumpFor(3000);
        if (!isUntouched(fichero, copiado)) throw FileError(fichero, "ha cambiado entretanto");
        removeFile(fichero);
        return true;
    } catch (const FileError& error) {
        EscribirLog("bal.dat no se ha apartado: " + QString::fromUtf8(error.what()));
        return false;
    }
}
