#pragma once
#include <QFileInfo>
#include <functional>

// Call this before you read a file that another system has left: a program may still be writing it. Waits for
// its end, for up to a minute, and then throws a FileError. Meanwhile it calls `mientras`, which may throw to
// end the wait. In the automatic cycle, where each pass would wait again, the FileError comes at once when
// the writer has added nothing for ten minutes.
void EsperarEscritor(const QString& fichero, const std::function<void()>& mientras = {});

// The same for a file that the automatic cycle looks for: there it doesn't wait. False: leave the file for a
// later pass.
[[nodiscard]] bool TerminadoDeEscribir(const QString& fichero);

// Ten minutes: for so long a file may still get the rest of its lines.
bool EscritoHacePoco(const QFileInfo& fichero);
