/*
 * Chooses the encoding for the whole file: a single line that doesn't survive the way to
 * Windows-1252 and back makes all of them UTF-8, behind the mark.
 */
#include "platform/files/pathlines.h"

#include <algorithm>

#include "platform/files/textfile.h"
#include "platform/text/codepage.h"
#include "platform/text/utf8.h"

bool fitsCodePage(const QString& text) { return fromAnsi(toAnsi(text)) == text; }

void replacePathLines(const QString& path, const QStringList& lines, bool ownerOnly) {
    if (std::ranges::all_of(lines, fitsCodePage)) return replaceTextLines(path, lines, ownerOnly);
    replaceFile(path, utf8Mark.toByteArray() + lines.join(u"\r\n").toUtf8() + "\r\n", ownerOnly);
}
