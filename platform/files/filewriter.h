#pragma once
#include <QByteArray>
#include <QString>

#include "platform/files/descriptor.h"

// Writes a file of any size beside its place; commit() puts it on the disk and gives it the name. Until then,
// and after any failure (FileError with the path), the earlier file is as it was and nothing else is left.
// The new file has the earlier one's mode and, where we may give it, its owner; a link stays and leads to it.
//
//   FileWriter file(path);
//   for (...) file.writeLine(line);
//   file.commit();
class FileWriter {
  public:
    explicit FileWriter(const QString& path, bool ownerOnly = false);  // the folder must exist
    ~FileWriter();

    void write(QByteArrayView bytes);
    void writeText(QStringView text);  // Windows-1252
    void writeLine(QStringView text);  // and CR LF
    void flush();                      // a full disk shows now, before what has to precede the commit
    void commit();
    // For many files in one folder: a power cut may take the name back until syncFolderOf() has been called.
    void place();

  private:
    int openBeside(bool ownerOnly);
    void store(QByteArrayView bytes);

    const QString target;
    const QByteArray beside;
    bool named = false;   // `beside` exists
    bool closed = false;  // committed, or a part is missing
    const Descriptor file;
    QByteArray buffer;
};

// The same way, and in pieces: for a file of any size.
void copyFile(const QString& from, const QString& to);

// Gives a file a second name, which keeps this content when the first is replaced. Both paths are taken as
// they stand, so that no folder is searched. False: the name is taken, or the disk has no such names.
bool addName(const QString& path, const QString& secondPath);
