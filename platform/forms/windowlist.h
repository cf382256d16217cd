#pragma once
#include "platform/forms/window.h"

// A program's windows by name: for jobs and actions that open one, and for the test that looks at all.
struct ListedWindow {
    const char* name;
    Window& (*open)();  // loads it; showing is the caller's
};
using WindowList = std::vector<ListedWindow>;

template <class W>
ListedWindow listed(const char* name) {
    return {name, []() -> Window& { return form<W>(); }};
}

// The running program puts its list here.
WindowList& programWindows();

// Loaded; null when the program has none of that name.
Window* windowNamed(const QString& name);
