#pragma once
#include <QString>

// All paths go through these functions. Settings, request files and the shop's own texts write them with "\"
// and in any letter case. Both separators are accepted, and names are found whatever their case.

// The path as this system knows it. A part that does not exist stays as written, so new files get that name.
// A drive such as "c:\" is the folder "drive_c" beside the program, which may be a link to any other.
QString resolvePath(const QString& path);
QString resolvePath(const QString& folder, const QString& name);

// Folder of the program's own file, without a final separator. Tests name another; empty: the real one again.
QString programFolder();
void setProgramFolder(const QString& folder);

bool isPlainFile(const QString& path);  // a folder does not count
bool isFolder(const QString& path);

// A file or folder of the program's own: "log", "etc/l_date.txt".
QString besideProgram(const QString& name);
// Whether that file is there. A marker is a file beside the program that switches something on by being
// there.
bool hasMarker(const QString& name);

// What follows the last "\" or "/".
QString fileName(const QString& path);
// What stands before it, without the separator.
QString folderOf(const QString& path);

// "x.exe" is the program "x" here; empty when there is neither.
QString findProgram(const QString& path);
