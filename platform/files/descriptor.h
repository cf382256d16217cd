#pragma once
#include <QByteArray>
#include <QString>

// An open plain file, for the writers that must know when their bytes are on the disk. Every failure is a
// FileError that names `path`.
class Descriptor {
  public:
    Descriptor(const QString& path, int number) : path(path), number(number) {}  // takes what open() gave
    ~Descriptor();
    Descriptor(const Descriptor&) = delete;

    QByteArray read(qint64 from, qint64 count) const;  // fewer at the end of the file
    void write(QByteArrayView bytes) const;
    qint64 size() const;
    void truncate(qint64 size) const;
    void sync() const;
    bool isDeleted() const;
    [[noreturn]] void fail() const;  // with the reason of the last system call

    const QString path;
    const int number;
};

// open() with O_CLOEXEC, for a Descriptor; the path is taken as it stands.
int openFile(const QString& path, int flags);

// When a file was made, renamed or deleted, a power cut can undo that until this has been called.
void syncFolderOf(const QString& path);
