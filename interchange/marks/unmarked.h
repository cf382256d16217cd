#pragma once
#include <QMap>

#include "platform/data/database.h"

// TicketAppender notes here what it is about to append. The note is stored in the shop, and deleted in the
// transaction that marks the tickets: so it exists exactly as long as those bytes are in a file without their
// marks. It contains the bytes themselves, because a length alone couldn't tell our file from one that has
// replaced it.

void noteUnmarked(const Database& shop, const QMap<QString, QByteArray>& files);
void forgetUnmarked(const Database& shop, const QStringList& paths);

// Removes from the files what the note contains, and deletes the note. A file whose folder can't be reached
// waits for a later call. Gives the files that are gone or have changed.
QStringList cutUnmarked(const Database& shop);
