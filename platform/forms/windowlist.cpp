/*
 * Keeps one shared list of windows, made on first use, and opens them by exact name.
 */
#include "platform/forms/windowlist.h"

WindowList& programWindows() {
    static WindowList list;
    return list;
}

Window* windowNamed(const QString& name) {
    for (const ListedWindow& window : programWindows())
        if (name == QLatin1String(window.name)) return &window.open();
    return nullptr;
}
