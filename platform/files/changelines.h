#pragma once
#include <QStringList>
#include <functional>

// Changes the lines of a text file that several programs keep together: none of them changes it meanwhile. A
// missing one has no lines, and one that has none left is removed. FileError.
void changeTextLines(const QString& path, const std::function<void(QStringList& lines)>& change);
