#include "platform/files/pathlines.h"

#include <algorithm>

#include "platform/files/textfile.h"
#include "platform/text/codepage.h"

namespace {

constexpr QStringView utf8Mark = u"\u00EF\u00BB\u00BF";  // as the code page reads it

}  // namespace

bool fitsCodePage(const QString& text) { return fromAnsi(toAnsi(text)) == text; }

void replacePathLines(const QString& path, const QStringList& lines, bool ownerOnly) {
    if (std::ranges::all_of(lines, fitsCodePage)) return replaceTextLines(path, lines, ownerOnly);
    replaceFile(path, toAnsi(utf8Mark) + lines.join(u"\r\n").toUtf8() + "\r\n", ownerOnly);
}

QStringList readPathLines(const QString& path) {
    QStringList lines = readTextLines(path);
    if (!lines.value(0).startsWith(utf8Mark)) return lines;
    lines[0].remove(0, utf8Mark.size());
    for (QString& line : lines) line = QString::fromUtf8(toAnsi(line));
    return lines;
}
