/*
 * Reads and writes whole files as bytes, text or lines, and reports failures as FileError, except
 * that makeLastFolder() answers false. The text readers go through readFile() and the replacing
 * writers through replaceFile(), so encoding and line ends are dealt with in one layer above the
 * bytes. appendTextLine() and placeMarker() open the target itself instead of replacing it.
 */
#include "platform/files/textfile.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <cerrno>

#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/text/codepage.h"
#include "platform/text/lines.h"

FileError::FileError(const QString& path, const QString& reason)
    : Failure(path + u": " + reason), path(path), reason(reason) {}

QByteArray readFile(const QString& path) {
    QFile file(resolvePath(path));
    if (!file.open(QIODevice::ReadOnly)) throw FileError(file.fileName(), file.errorString());
    const QByteArray bytes = file.readAll();
    // When a read fails halfway, readAll() returns what it has so far; only error() tells that
    // from a whole file.
    if (file.error() != QFileDevice::NoError) throw FileError(file.fileName(), file.errorString());
    return bytes;
}

QString readText(const QString& path) { return fromAnsi(readFile(path)); }

QStringList readTextLines(const QString& path) { return splitLines(readText(path)); }

void replaceFile(const QString& path, const QByteArray& bytes, bool ownerOnly) {
    FileWriter file(path, ownerOnly);
    file.write(bytes);
    file.commit();
}

void replaceText(const QString& path, const QString& text, bool ownerOnly) {
    replaceFile(path, toAnsi(text), ownerOnly);
}

void replaceTextLines(const QString& path, const QStringList& lines, bool ownerOnly) {
    QString text;
    for (const QString& line : lines) text += line + u"\r\n";
    replaceText(path, text, ownerOnly);
}

void appendTextLine(const QString& path, const QString& line) {
    QFile file(resolvePath(path));
    // Unbuffered, so that a full disk shows in the result of write() below, and not first when the
    // file is closed.
    if (!file.open(QIODevice::Append | QIODevice::Unbuffered))
        throw FileError(file.fileName(), file.errorString());
    // A failed write is cut back to this size: with 100 bytes there and 10 of 30 more written, it
    // is 100 again.
    const qint64 before = file.size();
    const QByteArray bytes = toAnsi(line) + "\r\n";
    if (file.write(bytes) == bytes.size()) return;
    // Taken first, as resize() may set errno anew.
    const int reason = errno;
    file.resize(before);  // the next line would go on behind the half one
    throw FileError(file.fileName(), qt_error_string(reason));
}

void placeMarker(const QString& path) {
    QFile file(behindLinks(path));
    if (!file.open(QIODevice::WriteOnly | QIODevice::Truncate))
        throw FileError(file.fileName(), file.errorString());
}

void removeFile(const QString& path) {
    QFile file(resolvePath(path));
    if (QFileInfo::exists(file.fileName()) && !file.remove())
        throw FileError(file.fileName(), file.errorString());
}

void makeFolder(const QString& path) {
    const QString folder = resolvePath(path);
    if (!QDir().mkpath(folder)) throw FileError(folder, "cannot be created");
}

bool makeLastFolder(const QString& path) {
    return isFolder(path) || (!path.isEmpty() && QDir().mkdir(resolvePath(path)));
}
