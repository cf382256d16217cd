#include "auxiliary/backup/taller.h"

#include <fcntl.h>
#include <sys/file.h>

#include <QDeadlineTimer>
#include <QDir>
#include <cstring>

#include "core/shop/basedatos.h"
#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/failure.h"

namespace {

constexpr char prefijo[] = ".ortalin-";

// Never the same name twice: the archiver of a killed run may still be at work.
QString nombreNuevo(const QString& donde) {
    makeFolder(donde);
    const QDir carpeta(donde);
    for (const QString& resto :
         carpeta.entryList({prefijo + u"??????"_qs}, QDir::Dirs | QDir::Hidden | QDir::NoSymLinks))
        QDir(carpeta.filePath(resto)).removeRecursively();
    return carpeta.absoluteFilePath(prefijo + u"XXXXXX"_qs);
}

}  // namespace

Turno::Turno() : cerrojo(programFolder(), openFile(programFolder(), O_RDONLY)) {
    const QDeadlineTimer espera(EsperaBaseDatos);
    while (flock(cerrojo.number, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (espera.hasExpired()) throw Failure(LeerTextoIdioma(Txt::OtraCopiaEnCurso));
        HacerEventos();
    }
}

Taller::Taller(const Turno&, const QString& donde) : carpeta(nombreNuevo(donde)) {
    if (!carpeta.isValid()) throw FileError(donde, carpeta.errorString());
}

void CopiarFichero(const QString& origen, const QString& destino) {
    if (QFile fichero(origen); !fichero.copy(destino)) throw FileError(origen, fichero.errorString());
}

void Colocar(const QString& fichero, const QString& destino) {
    Descriptor(fichero, openFile(fichero, O_RDONLY)).sync();
    if (std::rename(QFile::encodeName(fichero).constData(), QFile::encodeName(destino).constData()) != 0)
        throw FileError(destino, QString::fromLocal8Bit(std::strerror(errno)));
    syncFolderOf(destino);
}
