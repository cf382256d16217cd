#pragma once
#include <functional>
#include <vector>

#include "platform/text/caption.h"

class QWidget;

struct PopupEntry {
    const char* name = "";  // "": a separator
    Caption caption = {};
    std::function<void()> run = {};
    bool enabled = true;
};
using PopupMenu = std::vector<PopupEntry>;

// The menu that a right click and the Menu key open on a control. It is asked for each time; an empty one
// doesn't open. In a list or tree the right click leaves the choice where it is.
void setPopupMenu(QWidget& control, std::function<PopupMenu()> menu);
