#pragma once
#include <QString>
#include <functional>

// Copies, replaces, compacts and deletes whole database files, safely beside other programs: a file that
// anyone has open counts as in use (error 3045), SQLite itself copies the pages, and a new file takes the old
// one's name in one step. Never use plain file functions on a database. A file that is replaced keeps its
// mode and owner, a copy gets those of its source, and links are followed.

class Database;

// Makes a sound copy of a database that may be in use. Waits up to 25 s while another program has it for
// itself.
void copyDatabase(const QString& from, const QString& to);

// Builds a new file under another name. When `build` has ended well, the file gets the name `path`, and
// replaces an earlier one that nobody uses.
void buildDatabase(const QString& path, const std::function<void(Database&)>& build);

// Makes the file as small as its content.
void compactDatabase(const QString& path);

// Gives `newFile` the name `path`. If the former file is to stay, it gets a free name in the same folder; the
// log tells which.
enum class Former { Goes, Stays };
void replaceDatabase(const QString& newFile, const QString& path, Former former = Former::Goes);

// Call this before you give a database file a name that no file has now. A crash may have left a journal of
// that name, and SQLite would write it into the new file.
void putJournalAside(const QString& path);

void deleteDatabase(const QString& path);

// Empty when the file is sound, else what is wrong with it.
QString databaseFault(const QString& path);
