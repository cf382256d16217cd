/*
 * Reads and rewrites the list that gives each counter its folder, one line for each entry: two
 * digits and then the path. The file is read anew on each call, so nothing is kept in memory
 * between calls.
 */
#include "database/master/carpetas.h"

#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

const char* const foldersFile = "plrm.txt";
constexpr int highestCounter = 99;  // a third digit would be read as part of another counter's folder

// Runs through to the end on purpose: of several lines for one counter the last one counts.
QString lastFolder(const QList<CarpetaMostrador>& entries, int counter) {
    QString folder;
    for (const CarpetaMostrador& entry : entries)
        if (entry.mostrador == counter) folder = entry.carpeta;
    return folder;
}

}  // namespace

QList<CarpetaMostrador> LeerCarpetasMostrador() {
    QList<CarpetaMostrador> entries;
    if (!hasMarker(foldersFile)) return entries;
    for (const QString& read : readTextLines(besideProgram(foldersFile))) {
        QString line = trimBlanks(read);
        // "05d:\import" becomes counter 5 with the folder "d:\import\".
        if (!line.endsWith(u'\\')) line += u'\\';
        entries.append({leadingWhole(line.left(2)), line.mid(2)});
    }
    return entries;
}

QString CarpetaDeMostrador(int mostrador) { return lastFolder(LeerCarpetasMostrador(), mostrador); }

void AnotarCarpetaMostrador(int mostrador) {
    if (!hasMarker(foldersFile)) return;
    QList<CarpetaMostrador> entries = LeerCarpetasMostrador();
    const auto first = std::ranges::find(entries, mostrador, &CarpetaMostrador::mostrador);
    if (first != entries.end()) {
        // The first line for the counter takes over the folder of its last one. Later lines for it
        // stay in the file.
        first->carpeta = lastFolder(entries, mostrador);
    } else if (mostrador <= highestCounter) {
        // A counter without a line gets "\" alone as its folder; one above 99 gets no line.
        entries.append({mostrador, "\\"});
    }
    QStringList lines;
    for (const CarpetaMostrador& entry : entries)
        lines.append(masked(entry.mostrador, QLatin1String("00")) + entry.carpeta);
    replaceTextLines(besideProgram(foldersFile), lines);
}
