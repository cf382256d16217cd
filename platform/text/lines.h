#pragma once
#include <QStringList>

// The lines of a text file's content, without their ends.
inline QStringList splitLines(QString text) {
    // Read as one line, a file of CR alone would lose all its records but the first.
    QStringList lines = text.contains(u'\n') ? text.remove(u'\r').split(u'\n') : text.split(u'\r');
    if (lines.last().isEmpty()) lines.removeLast();
    // Older systems end their files with Ctrl-Z, or fill them up with it, on a line of its own or not.
    while (!lines.isEmpty() && lines.last().endsWith(u'\x1A')) {
        lines.last().chop(1);
        if (lines.last().isEmpty()) lines.removeLast();
    }
    return lines;
}

// False for a file that may have been cut off.
inline bool lastLineIsEnded(QStringView text) {
    return text.isEmpty() || QStringView(u"\r\n\x1A").contains(text.back());
}

// A text inside a record: a line break would make two of it.
inline QString onOneLine(QString text) { return text.replace(u'\r', u' ').replace(u'\n', u' '); }
