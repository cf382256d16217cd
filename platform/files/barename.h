#pragma once
#include "platform/files/paths.h"

// A name that leads into no other folder.
inline bool isBareName(const QString& name) {
    return !name.isEmpty() && fileName(name) == name && !name.contains(u"..") && !name.contains(u':');
}
