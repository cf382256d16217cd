/*
 * Runs one import round over the files that a shop system leaves for the program.
 * ZB_ImportaFicheros passes the names from FicherosZerbal one by one to importar, which reads a
 * file and then deletes it, sets it aside as `.err` or leaves it for a later round. That choice
 * rests on the import's result and on the stamp of the content that was read. Two maps of stamps
 * last as long as the process and let later rounds recognise a file that hasn't changed. Failures
 * end the step, not the round.
 */
#include "interchange/systems/zerbal.h"

#include <QFileInfo>
#include <QScopedValueRollback>
#include <map>

#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/shop/ficheros.h"
#include "core/shop/pendientes.h"
#include "core/shop/plu.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "interchange/host/anfitrion.h"
#include "langqn/txt/shopfiles.h"
#include "platform/doors/unattended.h"
#include "platform/files/barename.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "scale/files/ftp.h"
#include "scale/files/subida.h"
#include "scale/send/enviar.h"

namespace {

constexpr qint64 milisegundosQuieto = 2000;

using Sellos = std::map<QString, FileStamp>;  // by path
// Entries are overwritten but not taken out: an old one simply stops matching when the file
// changes, because sigueIgual compares it with the stamp on the disk.
Sellos rechazados, cortados;

bool sigueIgual(const Sellos& sellos, const QString& fichero) {
    const auto sello = sellos.find(fichero);
    return sello != sellos.end() && sello->second == FileStamp(fichero);
}

// The old `.err` has to go first, since QFile::rename doesn't overwrite; so just the latest
// `fampos.dat.err` is kept.
void apartar(const QString& fichero, const QString& motivo) {
    const QString apartado = fichero + ".err";
    removeFile(apartado);
    if (!QFile::rename(fichero, apartado)) throw FileError(fichero, "no se puede apartar");
    EscribirLog(fileName(fichero) + motivo + ": queda como " + fileName(apartado));
}

// A cut file may still be arriving. False: it has not grown for so long that it lies aside now.
bool esperarElResto(const QString& fichero) {
    if (EscritoHacePoco(QFileInfo(fichero))) return true;
    apartar(fichero, " está cortado y nadie lo completa");
    return false;
}

// One that ends with a whole line may still be growing, too. What comes by FTP has been waited for there.
void dejarEscribir(const QString& fichero) {
    if (EsCapturaFtp(fichero)) return;
    // A file changed 500 ms ago gets another 1500 ms. A negative age, from a clock that was set
    // back, gets no wait.
    const qint64 quieto = QFileInfo(fichero).metadataChangeTime().msecsTo(QDateTime::currentDateTime());
    if (quieto >= 0 && quieto < milisegundosQuieto) pumpFor(int(milisegundosQuieto - quieto));
}

BalanceImport importar(const QString& nombre, TandaFtp& tanda) {
    if (nombre.isEmpty()) return BalanceImport::SinFicheros;
    if (!isBareName(nombre)) throw FileError(nombre, "no es un nombre de fichero sin carpeta");
    const QString fichero = FicheroTrabajo(nombre);
    // These count as no file rather than as a failure, so the next round asks again.
    if (!isPlainFile(fichero) || !TerminadoDeEscribir(fichero) || EsperaSusLineas(fichero))
        return BalanceImport::SinFicheros;
    // A cut file that hasn't changed isn't imported again; it either waits on or goes aside, and
    // going aside counts as a failure.
    if (sigueIgual(cortados, fichero))
        return esperarElResto(fichero) ? BalanceImport::SinFicheros : BalanceImport::Fallido;
    BloquearMenues();
    // Taken before the import reads, so that a write in the meantime shows as a difference.
    FileStamp leido(fichero);
    const QScopedValueRollback estado(Estado.EstadoImportacion, Importando);
    const ResultadoImport resultado = Importar_Background(nombre);
    // With `olmera.txt` it has only set off the import of the chain's file, and nobody has read it.
    const bool esLeido = resultado.HaLeido(nombre);
    if (esLeido) leido = resultado.AlLeer.value_or(leido);  // the shop's converter may have written it
    // Mostly nobody is watching, and the file goes.
    if (BalanceDe(resultado) == BalanceImport::ConRechazos || resultado.Cortado)
        AnotarPendiente({.que = resultado.Leido,
                         .motivo = QString::number(Txt::LineasSinImportar.number),
                         .texto = u"logtessel.txt (%1)"_qs.arg(resultado.Leido),
                         .repara = Repara::Ninguno});
    Ventana.LblGA = LeerTextoIdioma(Txt::ImportacionFinalizada);
    if (resultado.Exito == ImportSinFormato || resultado.Exito == ImportDatosErroneos)
        rechazados.insert_or_assign(fichero, leido);
    // The stamp is noted first, for the next round; a cut file that is already old goes aside at
    // once.
    if (resultado.Exito == ImportDatosErroneos && resultado.Cortado && esLeido) {
        cortados.insert_or_assign(fichero, leido);
        if (isUntouched(fichero, leido)) esperarElResto(fichero);
    } else if (resultado.Exito == ImportHecha && !hasMarker("raro")) {
        // The wait must come before the comparison: lines added during it change the file, which
        // then stays instead of being deleted unread.
        dejarEscribir(fichero);
        if (!isUntouched(fichero, leido))
            EscribirLog(nombre + " ha cambiado durante su importación: queda para la siguiente");
        else if (esLeido || QFileInfo(fichero).size() == 0)
            removeFile(fichero);
        else
            apartar(fichero, " ha dado paso a " + resultado.Leido);
    }
    // Cut at the first dot: `artcon.dat` gives `artcon.log`.
    const QString informe = besideProgram(nombre.section(u'.', 0, 0) + ".log");
    if (resultado.Exito != ImportSinFormato && resultado.Exito != ImportSinFichero && isPlainFile(informe))
        ComprimirYSubirFtp(informe, QDate::currentDate(), &tanda);
    return BalanceDe(resultado);
}

void enviarArticulos() {
    const QScopedValueRollback estado(Estado.EstadoImportacion, EnviandoImportado);
    const bool habiaFallo = Estado.ErrorComunicacion == 1;
    EnviarDatosBalanza(true, 0, EnvioArticulos);
    // Whatever the send leaves in the flag, an earlier failure stays visible.
    if (habiaFallo) Estado.ErrorComunicacion = 1;
}

}  // namespace

QStringList FicherosZerbal() {
    const char* clientes = isPlainFile(FicheroTrabajo("clientes.dat")) ? "clientes.dat" : "clientesx.dat";
    QStringList nombres{"fampos.dat", "venpos.dat", "artcon.dat", clientes, Parametros.FicheroZerbal,
                        "bal3.dat"};
    // The first of two equal names stays: with `fampos.dat` in the settings five names remain, in
    // the same order.
    nombres.removeDuplicates();  // a command would wait twice for the writer of one file
    return nombres;
}

bool RechazadoPorImportacion(const QString& nombre) { return sigueIgual(rechazados, FicheroTrabajo(nombre)); }

bool EsperaSusLineas(const QString& ruta) {
    const QFileInfo fichero(ruta);
    return fichero.isFile() && fichero.size() == 0 && EscritoHacePoco(fichero);
}

BalanceImport ZB_ImportaFicheros() {
    BalanceImport balance = BalanceImport::SinFicheros;
    const auto paso = [&](const std::function<void()>& hacer) {
        if (runUnattended("ZB_ImportaFicheros", hacer)) balance = BalanceImport::Fallido;
    };
    // Asked before the loop, because importar blocks the menus itself and leaves them so.
    const bool estabanBloqueados = Ventana.MenuesBloqueados;
    TandaFtp tanda;
    // std::max goes by the order in which BalanceImport declares its values.
    for (const QString& nombre : FicherosZerbal())
        paso([&] { balance = std::max(balance, importar(nombre, tanda)); });
    if (hasMarker("asign.tst")) paso([] { AsignarPosicionesFamilias(); });
    if (Estado.CicloDetenido || !estabanBloqueados) HabilitarMenues();
    if (Parametros.EnvioDirectoAscii) paso(enviarArticulos);
    for (const char* orden : {"orden.dat", "ordtec.dat"}) paso([&] { removeFile(besideProgram(orden)); });
    // Comes last because importar writes its own message into the same label.
    if (balance == BalanceImport::Fallido)
        Ventana.LblGA = LeerTextoIdioma(Txt::ErrorEn) + u' ' + LeerTextoIdioma(Txt::FicheroImportacion);
    HacerEventos();
    return balance;
}
