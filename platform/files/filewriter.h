#pragma once
#include <QByteArray>
#include <QString>

#include "platform/doors/hook.h"
#include "platform/files/descriptor.h"

// Whether this is one of the program's own files: databases, settings, passwords.
inline Hook<bool(const QString& path)> isOwnFile = answersNo;

// The file that is written when `path` is. Others may lay links into the folders of exports, so none with
// another name may lead to one of the program's own files (FileError). Those may be links themselves.
QString behindLinks(const QString& path);

// Writes a file of any size under another name; commit() makes sure that it is on the disk and renames it.
// Until then, and after any failure (a FileError with the path), the earlier file is as it was and nothing
// else is left. The new file has the earlier one's mode and, where we may give it, its owner. A link stays
// and leads to the new file.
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
    void flush();  // now a full disk is noticed; for whatever must be done before commit()
    void commit();
    // commit() for many files in one folder. Call syncFolderOf() after the last: until then a power cut may
    // undo the renaming.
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

// Copies a file of any size, as safely.
void copyFile(const QString& from, const QString& to);

// Gives a file a second name, which keeps this content when the file of the first name is replaced. No part
// of the paths is searched in other letter cases. False: the name is taken, or the disk doesn't know second
// names.
bool addName(const QString& path, const QString& secondPath);
