#pragma once
#include <QDir>

#include "platform/files/paths.h"

// The result files that jobs have left in a folder.
inline QString marcasEn(const QString& carpeta) {
    return QDir(carpeta).entryList({"env*.dat", "rec*.dat"}, QDir::Files, QDir::Name).join(u' ');
}
inline QString marcas() { return marcasEn(programFolder()); }
