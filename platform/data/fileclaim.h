#pragma once
#include "platform/files/descriptor.h"

// The file that a link leads to; any other path as it is.
QString linkedFile(const QString& path);

// A lock on a small extra file beside a shop file. By it all programs know whether anyone has the shop file
// open.
class FileClaim {
  public:
    explicit FileClaim(const QString& databasePath, bool exclusive);  // DatabaseError 3045

  private:
    const Descriptor file;
};
