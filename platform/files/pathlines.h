#pragma once
#include <QStringList>

// Small files in which our programs tell each other paths. They are Windows-1252 as all text files, unless a
// folder's name has a letter that isn't in there: then they are UTF-8 and begin with its byte order mark.
// readTextLines() reads both. FileError
void replacePathLines(const QString& path, const QStringList& lines, bool ownerOnly = false);

bool fitsCodePage(const QString& text);
