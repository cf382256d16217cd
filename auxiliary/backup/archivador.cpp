#include "auxiliary/backup/archivador.h"

#include <QFileInfo>
#include <QRegularExpression>

#include "core/texts/textos.h"
#include "langqn/txt/listings.h"
#include "platform/files/paths.h"
#include "platform/link/archive.h"
#include "platform/process/program.h"

namespace {

[[noreturn]] void fallar(const QString& motivo, const QString& salida) {
    const QString dicho = salida.left(salida.lastIndexOf(u"Data... ")).simplified();
    throw ArchiveError(ArchiveError::Damaged,
                       dicho.isEmpty() ? motivo : u"%1 (%2)"_qs.arg(motivo, dicho.right(400)));
}

QString EjecutarConTuberia(const char* archivador, const QStringList& argumentos,
                           const QString& carpeta = {}) {
    const ProgramResult hecho =
        runProgram({.program = besideProgram("rondvela.exe"),
                    .arguments = QStringList{programFolder() + u'/' + archivador} + argumentos,
                    .folder = carpeta,
                    .captured = true});
    if (!hecho.ok()) fallar(hecho.failure, hecho.output);
    return hecho.output;
}

}  // namespace

void Archivar(const QString& zip, const QString& carpeta, const QStringList& entradas) {
    QHash<QString, QString> salidas;
    for (const QString& entrada : entradas)
        salidas[entrada] = EjecutarConTuberia(
            "zip.exe", {zip, "-r", entrada.startsWith(u'-') ? QString("./" + entrada) : entrada}, carpeta);
    // Only now: each run writes the whole archive anew.
    for (const QString& entrada : entradas)
        if (!zipHolds(zip, entrada, carpeta + u'/' + entrada))
            fallar(LeerTextoIdioma(Txt::FicheroNoArchivado).arg(entrada), salidas[entrada]);
}

QString Extraer(const QString& zip, const QString& carpeta, const QString& entrada) {
    const QString salida = EjecutarConTuberia("unzip", {"-oC", zip, entrada}, carpeta);
    const QFileInfo fichero(resolvePath(carpeta, entrada));
    if (fichero.isSymLink() || !fichero.isFile() || !zipHolds(zip, entrada, fichero.filePath()))
        fallar(LeerTextoIdioma(Txt::FicheroNoExtraido).arg(entrada), salida);
    return fichero.filePath();
}

QStringList ListarArchivo(const QString& zip) {
    const QString salida = EjecutarConTuberia("unzip", {"-l", zip});
    const QRegularExpression raya(R"(^ *-[- ]*\r?$)", QRegularExpression::MultilineOption);
    const QStringList partes = salida.split(raya);
    if (partes.size() < 3) fallar(LeerTextoIdioma(Txt::CopiaIlegible).arg(fileName(zip)), salida);
    return partes[1].split(QRegularExpression("[\r\n]"), Qt::SkipEmptyParts);
}
