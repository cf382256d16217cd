#pragma once
#include <QFileInfo>
#include <functional>

// Call this before you read a file that another system has left: a program may still be writing it. Waits for
// its end, for up to a minute, and then throws a FileError. False: `detener` has said so. The automatic cycle
// doesn't wait. It gets False, and is to leave the file for a later pass; the FileError comes when the writer
// has added nothing for ten minutes.
bool EsperarEscritor(const QString& fichero, const std::function<bool()>& detener = {});

// Ten minutes: for so long a file may still get the rest of its lines.
bool EscritoHacePoco(const QFileInfo& fichero);
