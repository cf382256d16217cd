#pragma once
#include <QByteArray>
#include <QString>
#include <QStringList>

#include "platform/text/failure.h"

// Text files are Windows-1252 with CR LF. All paths go through resolvePath().

class FileError : public Failure {
  public:
    FileError(const QString& path, const QString& reason);
    const QString path, reason;
};

// LF alone ends a line too; the last line may lack its end. FileError when the file can't be read.
QStringList readTextLines(const QString& path);
QString readText(const QString& path);
QByteArray readFile(const QString& path);

// Write under another name and then rename, so that nobody finds half a file, also after a full disk or a
// crash.
void replaceFile(const QString& path, const QByteArray& bytes, bool ownerOnly = false);
void replaceText(const QString& path, const QString& text, bool ownerOnly = false);
void replaceTextLines(const QString& path, const QStringList& lines, bool ownerOnly = false);

void appendTextLine(const QString& path, const QString& line);

// A marker: an empty file that tells something by being there.
void placeMarker(const QString& path);
void removeFile(const QString& path);  // a missing file is no failure

void makeFolder(const QString& path);
// Makes only the last folder of the path. When a disk is missing, its folders must not be made on this one.
// False: the folder isn't there.
bool makeLastFolder(const QString& path);
