#pragma once
#include <algorithm>

#include "platform/text/codepage.h"

// The byte order mark, with which a file of UTF-8 may begin.
inline constexpr QByteArrayView utf8Mark = "\xEF\xBB\xBF";

// Whether a line that was read as Windows-1252 is UTF-8 with letters beyond ASCII. Each of them takes more
// than one place, and shifts the fixed fields behind it. "É®" would be a letter that no shop here writes.
inline bool isUtf8(QStringView line) {
    const QByteArray bytes = toAnsi(line);
    return bytes.isValidUtf8() && std::ranges::any_of(toAnsi(QString::fromUtf8(bytes)),
                                                      [](char byte) { return (byte & 0x80) != 0; });
}

inline constexpr char utf8Refusal[] = "la línea está en UTF-8; el fichero debe estar en Windows-1252";
