#pragma once
#include "platform/doors/hook.h"
#include "platform/files/descriptor.h"

// Whether this is a file of the program's own: settings, databases, passwords.
inline Hook<bool(const QString& path)> isOwnFile = answersNo;

// Where a file is to be written: behind the links that stand in its place. Others may write in the folders of
// exports. So no link of another name leads to a file of the program's own (FileError), and a folder that is
// exchanged meanwhile changes nothing.
class Destination {
  public:
    explicit Destination(const QString& path);
    int open(int flags) const;  // for a Descriptor; the file itself

    const QString given;   // the path as this system knows it
    const QString target;  // behind the links
    const QByteArray name;
    const Descriptor folder;
};
