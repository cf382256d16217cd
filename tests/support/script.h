#pragma once
#include <QFile>

#include "platform/files/textfile.h"

// A shell script in the place of an outside program.
inline void makeScript(const QString& path, const QString& commands) {
    removeFile(path);  // it may be a second name of a built program
    replaceFile(path, ("#!/bin/sh\n" + commands + '\n').toUtf8());
    QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}
