#pragma once
#include <QDateTime>
#include <QFileInfo>

// Differs once another program has written into the file or replaced it.
class FileStamp {
  public:
    explicit FileStamp(const QString& path) {
        const QFileInfo info(path);
        size = info.size();
        written = info.lastModified();
        changed = info.metadataChangeTime();  // a copy may bring its source's time along
    }
    bool operator==(const FileStamp&) const = default;

    // To ask before the file is read. False: where a disk keeps only whole seconds, the next change may leave
    // the stamp as it is.
    bool willDiffer() const {
        return changed.time().msec() != 0 || changed.secsTo(QDateTime::currentDateTime()) > 1;
    }

  private:
    qint64 size;
    QDateTime written, changed;
};

// Whether a program has the file open for writing: then it isn't finished. False, too, where the system can't
// tell, as with a file of another user or on a network disk.
bool isBeingWritten(const QString& path);

// To ask before a file is deleted that was read when it had this stamp: nobody has written into it since, and
// nobody is about to.
inline bool isUntouched(const QString& path, const FileStamp& asRead) {
    return FileStamp(path) == asRead && !isBeingWritten(path);
}
