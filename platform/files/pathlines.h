#pragma once
#include <QStringList>

// Small files by which our programs tell each other paths. They are text files like all others, unless a
// folder's name has a letter that the code page lacks: then they are UTF-8 and begin with its mark. FileError
void replacePathLines(const QString& path, const QStringList& lines, bool ownerOnly = false);
QStringList readPathLines(const QString& path);

bool fitsCodePage(const QString& text);
