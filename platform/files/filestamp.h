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
