#pragma once
#include <QMap>

#include "platform/data/database.h"

// TicketAppender's note of what it is about to append. It stands in the shop and goes in the transaction that
// sets the marks, so it is there exactly as long as those bytes are unmarked. It holds the bytes themselves:
// by a length alone, a file that was replaced meanwhile couldn't be told from ours.

void noteUnmarked(const Database& shop, const QMap<QString, QByteArray>& files);
void forgetUnmarked(const Database& shop, const QStringList& paths);

// Takes out of the files what the note tells, and forgets it; a file whose folder is out of reach waits for
// a later call. Gives the files that are gone or no longer the same.
QStringList cutUnmarked(const Database& shop);
