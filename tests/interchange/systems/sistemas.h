/*
 * Builds numbered article lines in three import formats and reads a folder back as a map. Prices
 * follow from the article number, so a test can work out what an import must give.
 */
#pragma once
#include "core/convert/conversiones.h"
#include "tests/importcontrol/importshop.h"

// The articles 1 to `count` as each shop system writes them: "A7" costs 1.07 and has the text "TEXTO 7".

inline QStringList lineasBalCorvane(int count) {
    // The short number wraps at four digits: article 10000 gets 0 while its code stays whole.
    QStringList lines;
    for (int n = 1; n <= count; ++n)
        lines.append(u"%1#1#N#%2#A%1#%3#1#0#2#1#4#TEXTO %1"_qs.arg(n).arg(n % 10000).arg(100 + n));
    return lines;
}

inline QStringList lineasFarnow(int count, int first = 1) {
    QStringList lines;
    for (int n = first; n < first + count; ++n) lines.append(u"A 1#%1#A%1#%2##1#"_qs.arg(n).arg(100 + n));
    return lines;
}

inline QStringList lineasItems(int count) {
    QStringList lines{"Code;Plu"};
    for (int n = 1; n <= count; ++n)
        lines.append(u"%1;%2;1;4;0;0;%3;;A%1;TEXTO %1"_qs.arg(n).arg(n % 10000).arg(1 + n / 100.0) +
                     QString(26, u';'));
    return lines;
}

inline QString ficheroMaj(const QString& numero = "0") {
    return besideProgram("cadena/maj" + numero + FechaJuliana());
}

// All files of a folder, to compare.
inline QMap<QString, QByteArray> contenidoDe(const QString& carpeta) {
    // Subfolders are left out, and a folder that doesn't exist gives an empty map, equal to that
    // of an empty one.
    QMap<QString, QByteArray> ficheros;
    for (const QFileInfo& fichero : QDir(carpeta).entryInfoList(QDir::Files))
        ficheros.insert(fichero.fileName(), readFile(fichero.filePath()));
    return ficheros;
}
