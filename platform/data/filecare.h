#pragma once
#include <QString>
#include <functional>

// Whole shop files. All of this is safe beside other programs: a file that anyone has open is in use (3045),
// a copy is made page by page by the engine, and a new file takes the old one's name in one step. No plain
// file call may touch a database. A file that is replaced keeps its mode and owner, a new copy gets those of
// its source; a link is followed.

class Database;

// A sound copy of a database that may be in use, written beside the target and renamed. Waits up to 25 s
// while another program holds it for itself.
void copyDatabase(const QString& from, const QString& to);

// Builds a new file beside and gives it the name when `build` has ended well; replaces a file that nobody
// uses.
void buildDatabase(const QString& path, const std::function<void(Database&)>& build);

// Makes the file as small as its content.
void compactDatabase(const QString& path);

// `newFile` takes the name `path`. A former file that stays gets a name beside it that nothing has; the log
// tells it.
enum class Former { Goes, Stays };
void replaceDatabase(const QString& newFile, const QString& path, Former former = Former::Goes);

// For whoever gives a file a name that none has. A crash leaves a journal, and when its file was moved away
// since, the engine would write it into the next one of that name.
void putJournalAside(const QString& path);

void deleteDatabase(const QString& path);

// Empty when the file is sound, else what is wrong with it.
QString databaseFault(const QString& path);
