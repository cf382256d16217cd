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

}  // namespace

bool EsperarEscritor(const QString& fichero, const std::function<bool()>& detener) {
    if (!isBeingWritten(fichero)) return true;
    if (Estado.CicloEnCurso) {
        if (EscritoHacePoco(QFileInfo(fichero))) return false;
    } else {
        std::optional<WaitNotice> aviso;
        // It would lie over the button that stops the work.
        if (!detener) aviso.emplace(LeerTextoIdioma(Txt::PorFavorEspere), fileName(fichero));
        for (const QDeadlineTimer fin(milisegundosEspera); !fin.hasExpired();) {
            pumpFor(milisegundosMirada, detener);
            if (detener && detener()) return false;
            if (!isBeingWritten(fichero)) return true;
        }
    }
    throw FileError(fichero, "otro programa lo está escribiendo todavía");
}

bool EscritoHacePoco(const QFileInfo& fichero) {
    return fichero.lastModified().secsTo(QDateTime::currentDateTime()) < segundosReciente;
}
