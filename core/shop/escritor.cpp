/*
 * Holds back the reading of a file until its writer is done. EsperarEscritor() looks every 100 ms
 * while events run; TerminadoDeEscribir() puts a freshly written file off to a later pass of the
 * cycle and leaves the other cases to it.
 */
#include "core/shop/escritor.h"

#include <QDeadlineTimer>
#include <optional>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"

namespace {

constexpr int milisegundosEspera = 60'000, milisegundosMirada = 100;
constexpr qint64 segundosReciente = 600;
constexpr const char* sinTerminar = "otro programa lo está escribiendo todavía";

}  // namespace

void EsperarEscritor(const QString& fichero, const std::function<void()>& mientras) {
    if (!isBeingWritten(fichero)) return;
    if (Estado.CicloEnCurso && !EscritoHacePoco(QFileInfo(fichero))) throw FileError(fichero, sinTerminar);
    std::optional<WaitNotice> aviso;
    // It would lie over the button that stops the work.
    if (!mientras) aviso.emplace(LeerTextoIdioma(Txt::PorFavorEspere), fileName(fichero));
    for (const QDeadlineTimer fin(milisegundosEspera); !fin.hasExpired();) {
        pumpFor(milisegundosMirada);
        if (mientras) mientras();
        if (!isBeingWritten(fichero)) return;
    }
    throw FileError(fichero, sinTerminar);
}

bool TerminadoDeEscribir(const QString& fichero) {
    // In the cycle, a file still held but unchanged for ten minutes isn't put off:
    // EsperarEscritor() then throws.
    if (Estado.CicloEnCurso && isBeingWritten(fichero) && EscritoHacePoco(QFileInfo(fichero))) return false;
    EsperarEscritor(fichero);
    return true;
}

bool EscritoHacePoco(const QFileInfo& fichero) {
    // 599 s count as recent, 600 don't. A time in the future gives a negative number and so counts
    // as recent too.
    return fichero.lastModified().secsTo(QDateTime::currentDateTime()) < segundosReciente;
}
