#pragma once
#include <QByteArray>
#include <QString>
#include <QStringList>
#include <stdexcept>

// Text files are Windows-1252 with CR LF. Paths pass resolvePath().

class FileError : public std::runtime_error {
  public:
    FileError(const QString& path, const QString& reason);
    const QString path, reason;
};

// LF alone ends a line too; the last line may lack its end. FileError when the file can't be read.
QStringList readTextLines(const QString& path);
QString readText(const QString& path);
QByteArray readFile(const QString& path);

// Writes beside the file and renames, so that a reader, a full disk or a crash never meets half a file.
void replaceFile(const QString& path, const QByteArray& bytes, bool ownerOnly = false);
void replaceText(const QString& path, const QString& text, bool ownerOnly = false);
void replaceTextLines(const QString& path, const QStringList& lines, bool ownerOnly = false);

void appendTextLine(const QString& path, const QString& line);

// An empty file whose presence is the message.
void placeMarker(const QString& path);
void removeFile(const QString& path);  // a missing file is no failure

void makeFolder(const QString& path);
// One level only, so that a folder on a disk that isn't there is not made on this one. False: there is none.
bool makeLastFolder(const QString& path);
