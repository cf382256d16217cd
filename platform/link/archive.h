#pragma once
#include <QString>

#include "platform/text/failure.h"

class ArchiveError : public Failure {
  public:
    enum Kind { NotOpened, Damaged, Refused, NotWritten };
    ArchiveError(Kind kind, const QString& reason) : Failure(reason), kind(kind) {}
    const Kind kind;
};

// Makes a new zip that holds one file. Events run meanwhile.
void zipFile(const QString& file, const QString& zip);

// Whether the zip has an undamaged plain file of that name, in any letter case, with just the bytes of
// `file`. Events run meanwhile.
bool zipHolds(const QString& zip, const QString& name, const QString& file);

// Adds the first `bytes` of a file to the end of a gzip file, without events. False: that is as it was.
bool appendGzipped(const QString& file, qint64 bytes, const QString& gzip);

// The first entry of a RAR archive: written into `folder`, only its content tested, or only looked at. Its
// file gets the entry's bare name; an entry that is no plain file or whose name leads elsewhere is refused.
enum class RarWork { Extract, Test, Look };
void openRar(const QString& archive, RarWork work, const QString& folder = {}, const QString& password = {});
QString rarEntryName(const QString& archive);  // that bare name; empty for an entry that would be refused
