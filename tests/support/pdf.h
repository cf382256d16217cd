#pragma once
#include <QProcess>
#include <QStringList>
#include <stdexcept>

// What a PDF file says, as another program reads it: page by page its lines, with single blanks between the
// words and without the empty lines.
inline QList<QStringList> pdfPages(const QString& path) {
    QProcess reader;
    reader.start("pdftotext", {"-layout", "-enc", "UTF-8", path, "-"});
    if (!reader.waitForFinished(-1) || reader.exitCode() != 0)
        throw std::runtime_error("pdftotext can't read " + path.toStdString());
    QList<QStringList> pages;
    for (const QString& page : QString::fromUtf8(reader.readAllStandardOutput()).split(u'\f')) {
        pages.emplace_back();
        for (const QString& line : page.split(u'\n'))
            if (!line.trimmed().isEmpty()) pages.last().append(line.simplified());
    }
    pages.removeLast();  // behind the last page's end
    return pages;
}
