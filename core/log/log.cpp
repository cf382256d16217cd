#include "core/log/log.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/regional.h"

namespace {

constexpr qint64 sizeToDelete = 16'000'000;
constexpr qint64 sizeToTrim = 1'638'000;
constexpr qint64 keptBytes = 1'000'000;

QString logPath() { return resolvePath(programFolder(), "logtessel.txt"); }

void append(const QString& line) {
    try {
        const QString path = logPath();
        if (QFileInfo(path).size() > sizeToDelete) QFile::remove(path);
        appendTextLine(path, regional().dateTime(QDateTime::currentDateTime()) + line);
    } catch (const FileError&) {
        // Nobody can be told of a log that can't be written.
    }
}

}  // namespace

void EscribirLog(const QString& texto) {
    if (!Marcas.SinLog) append("-->" + texto);
}

void EscribirLineaLog(const QString& texto) { append(texto); }

void AbrirLog() {
    const QString path = logPath();
    if (QFileInfo(path).size() > sizeToTrim) {
        if (Marcas.ModoPirvel) {
            QFile::remove(path);
        } else {
            RecortarLog();
        }
    }
    append(" Program RAROZUVIDAD Started *************************************");
}

void RecortarLog() {
    QFile file(logPath());
    if (!file.open(QIODevice::ReadOnly)) return;
    qint64 rest = file.size();
    do {
        const QByteArray line = file.readLine();
        if (line.isEmpty()) break;
        rest -= line.size();
    } while (rest > keptBytes);
    const QByteArray tail = file.readAll();
    file.close();
    try {
        replaceFile(file.fileName(), tail);
    } catch (const FileError&) {
        // The log goes on as it is.
    }
}
