#include "core/log/log.h"

#include <sys/stat.h>

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <cstdio>
#include <limits>
#include <thread>

#include "core/log/reunido.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/archive.h"
#include "platform/text/codepage.h"
#include "platform/text/regional.h"

namespace {

using namespace std::chrono_literals;

constexpr qint64 sizeToDelete = 16'000'000;
constexpr qint64 sizeToTrim = 1'638'000;
constexpr qint64 keptBytes = 1'000'000;

QString logPath(const QString& folder = programFolder()) { return resolvePath(folder, "logtessel.txt"); }

// A short cycle or a large import fills the log within hours, before anyone has read the night's errors.
void keepPacked(const QString& log, qint64 bytes) {
    const QString former = besideProgram("logtessel.old.gz");
    if (QFileInfo(former).size() > sizeToDelete) QFile::remove(former);
    appendGzipped(log, bytes, former);
}

// Whoever follows the log gets the time to see that it is gone.
void removeLog(const QString& log, std::chrono::milliseconds pause) {
    // Moved first: one that can't go is not packed again at every line.
    const QString taken = log + ".old";
    if (std::rename(QFile::encodeName(log).constData(), QFile::encodeName(taken).constData()) != 0) return;
    keepPacked(taken, QFileInfo(taken).size());
    QFile::remove(taken);
    std::this_thread::sleep_for(pause);
}

// The file stays open: long runs write thousands of lines.
class OpenLog {
  public:
    // False when the line may not have got there: the disk is full or read-only.
    bool append(const QString& inFolder, const QByteArray& line, qint64 limit) {
        if (!isCurrent(inFolder, limit)) open(inFolder, limit);
        return file.isOpen() && file.write(line) == line.size() && file.flush();
    }

  private:
    // False also when another program has deleted, renamed or replaced the file.
    bool isCurrent(const QString& inFolder, qint64 limit) const {
        struct stat written, named;
        return file.isOpen() && folder == inFolder && fstat(file.handle(), &written) == 0 &&
               stat(QFile::encodeName(file.fileName()).constData(), &named) == 0 &&
               written.st_ino == named.st_ino && written.st_size <= limit;
    }

    void open(const QString& inFolder, qint64 limit) {
        folder = inFolder;
        file.close();
        file.setFileName(logPath(folder));
        if (file.size() > limit) removeLog(file.fileName(), 100ms);
        file.open(QIODevice::Append);
    }

    QFile file;
    QString folder;
};

OpenLog& openLog() {
    static OpenLog& log = *new OpenLog;  // never destroyed: lines come until the very end
    return log;
}

void write(const QString& lines) {
    // Whoever has started the program can still be told.
    if (!openLog().append(programFolder(), toAnsi(lines), sizeToDelete))
        std::fputs(lines.toUtf8().constData(), stderr);
}

int gatherers = 0;
QString gathered;

void append(const QString& line) {
    const QString dated = FechaLog() + line + "\r\n";
    if (gatherers == 0) return write(dated);
    gathered += dated;
}

}  // namespace

// It takes longer to make than a line to write.
QString FechaLog() {
    static qint64 second = 0;
    static QString& text = *new QString;
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    if (std::exchange(second, now) != now) text = regional().dateTime(QDateTime::fromSecsSinceEpoch(now));
    return text;
}

LogReunido::LogReunido() { ++gatherers; }

LogReunido::~LogReunido() {
    if (--gatherers == 0 && !gathered.isEmpty()) write(std::exchange(gathered, {}));
}

void EscribirLog(const QString& texto) {
    if (!Marcas.SinLog) append("-->" + texto);
}

// The end of the program may come in the events of a group.
void EscribirLineaLog(const QString& texto) {
    append(texto);
    if (!gathered.isEmpty()) write(std::exchange(gathered, {}));
}

void AnadirAlLog(const QString& carpeta, const QString& lineas) {
    openLog().append(carpeta, toAnsi(lineas), std::numeric_limits<qint64>::max());
}

void AbrirLog() {
    const QString path = logPath();
    if (QFileInfo(path).size() > sizeToTrim) {
        if (Marcas.ModoPirvel) {
            removeLog(path, 500ms);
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
    keepPacked(file.fileName(), file.pos());
    const QByteArray tail = file.readAll();
    file.close();
    try {
        replaceFile(file.fileName(), tail);
    } catch (const FileError&) {
        // The log goes on as it is.
    }
}
